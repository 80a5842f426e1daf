/** "1 phone credit", "2 phone credits", also "0 phone credits" */
export const counted = (count: number, one: string) => `${count.toLocaleString()} ${one}${count === 1 ? '' : 's'}`
