import type {AppMetadata} from '#/core/records'
import {dealWithEach} from '../rounds.ts'
import {isSameAddress} from '../sameAddress.ts'
import {idIn, isMap, maybeIDIn, maybeTextIn, textIn} from './body.ts'
import {type Call, type Endpoints, type Records, Refusal, type World} from './contract.ts'
import {guess} from './guessing.ts'
import type {Changes} from './inbox.ts'
import {grantAt, invitationAt, invitationsOf, wasMailedTo, withdrawal} from './invitations.ts'
import {openFor} from './opened.ts'
import {hasJoined, isStaff, memberOf, mustBeMember, namesOf, read} from './rights.ts'

/** The invitation that somebody holds the code of. */
function invitationBy(records: Records, appID: string, code: string) {
  const invitationKey = /^[A-Z0-9]+$/.test(code) && read<string>(records, `/invitationCodes/${appID}/${code}`)
  const invitation = invitationKey && invitationAt(records, appID, invitationKey)
  return invitation && wasMailedTo(records, appID, invitationKey, invitation.email)
    ? {...invitation, invitationKey}
    : null
}

/** A passcode that was never set opens nothing. */
function unlock(call: Call<'passcode'>, appID: string, type?: string) {
  const {records, caller} = call
  const typed = (maybeTextIn(call, 'passcode') ?? '').trim().toUpperCase()
  const place = type ? `accountTypes/${type}/` : ''
  const opened = guess(call, `${appID} ${place}`, () => {
    const passcode = read<string>(records, `/apps/${appID}/security/${place}lockedPasscode`) ?? ''
    if (typed !== '' && typed === passcode.trim().toUpperCase()) return 'by passcode'
    // Whoever was invited by mail stands before the same door, with another code.
    return !type && invitationBy(records, appID, typed) ? 'by invitation' : null
  })
  if (opened && caller) openFor(call, appID, caller.uid, type ? {type} : {app: true})
  return {success: opened !== null, ...(opened === 'by invitation' && {isInvitation: true as const})}
}

/** Who has joined an app with this address, as the sign-in service knows it. */
function joinedWith({records, accounts}: World, appID: string, email: string) {
  const uid = accounts.byEmail(email)?.uid
  return uid && hasJoined(memberOf(records, appID, uid)) ? uid : null
}

/** Gives a member the rights of their invitation, which then is used up. */
function redeem(records: Records, appID: string, key: string, uid: string) {
  const privileges = invitationAt(records, appID, key)?.privileges
  const changes: Changes = withdrawal(records, appID, key)
  // The profile that brings these may still be on its way, and without the invitation it would be refused.
  for (const [privilege, value] of Object.entries(isMap(privileges) ? privileges : {})) {
    const own = `/apps/${appID}/users/${uid}/privileges/${privilege}`
    if (records.get(own) === null) changes[own] = value
  }
  records.update(changes)
}

export const joining = {
  'try-to-unlock-app': {
    who: 'anybody',
    run: call => unlock(call, idIn(call, 'databaseAppID')),
  },

  'try-to-unlock-accountType': {
    who: 'anybody',
    run: call => unlock(call, idIn(call, 'databaseAppID'), idIn(call, 'accountType')),
  },

  /** A bare true or false: the app takes any record as a yes. */
  'check-if-pending-user-invitations-exist': {
    who: 'anybody',
    run(call) {
      const invitations = Object.values(invitationsOf(call.records, idIn(call, 'databaseAppID')))
      if (!call.body.own) return invitations.length > 0
      return invitations.some(({email}) => isSameAddress(email, call.caller?.email))
    },
  },

  'get-user-from-invitation-code': {
    who: 'anybody',
    run(call) {
      const {records} = call
      const appID = idIn(call, 'databaseAppID')
      const code = (maybeTextIn(call, 'code') ?? '').trim().toUpperCase()
      const found = guess(call, `${appID} invitations`, () => invitationBy(records, appID, code))
      // The app has its own words for it.
      if (!found) return {success: false, user: null}
      // The access rules let this address take the invitation's rights from now on. Nobody confirms addresses, so where
      // one has an account already, that account itself must have shown the code.
      const owner = call.accounts.byEmail(found.email)
      if (!owner || owner.uid === call.caller?.uid) records.update({[grantAt(appID, found.email)]: found.invitationKey})
      if (owner && owner.uid === call.caller?.uid) {
        openFor(call, appID, owner.uid, {app: true, type: maybeIDIn<string>({body: found}, 'type')})
      }
      return {success: true, user: found}
    },
  },

  'redeem-user-invitation': {
    who: 'anybody',
    run(call) {
      const {records} = call
      const appID = idIn(call, 'databaseAppID')
      const key = idIn(call, 'invitationKey')
      const invitation = invitationAt(records, appID, key)
      // `settleInvitations` was here first.
      if (!invitation) return {success: true}
      const uid = joinedWith(call, appID, invitation.email)
      if (!uid) throw new Refusal('Nobody has joined with this invitation yet.')
      const hasRights = isMap(invitation.privileges) && Object.keys(invitation.privileges).length > 0
      if (hasRights && records.get(grantAt(appID, invitation.email)) !== key) {
        throw new Refusal('Please enter the invitation’s code first.')
      }
      redeem(records, appID, key, uid)
      return {success: true}
    },
  },

  /** Somebody joined without their code: what was meant for them is settled. */
  'mark-user-invitation-as-unused': {
    who: 'anybody',
    run(call) {
      const {records} = call
      const appID = idIn(call, 'databaseAppID')
      const email = textIn(call, 'email')
      // The same answer for everybody, who could learn else who is in which app.
      if (!call.caller || joinedWith(call, appID, email) !== call.caller.uid) return {success: true}
      const invitations = invitationsOf(records, appID)
      const theirs = Object.keys(invitations).filter(key => isSameAddress(invitations[key]?.email, email))
      const granted = records.get(grantAt(appID, email))
      for (const key of theirs) {
        if (key === granted) redeem(records, appID, key, call.caller.uid)
        else records.update(withdrawal(records, appID, key))
      }
      return {success: true}
    },
  },

  'send-welcome-email': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      const first = mustBeMember(call, appID)?.firstName || 'there'
      const name = namesOf(call.records, appID).full || 'your organization'
      const text = `Hi ${first}, you're in! Everything from ${name} is now in one place: open the app to look around.`
      // Nothing of the request goes into it: the caller's address may be somebody else's.
      call.send({kind: 'email', to: call.caller.email, subject: `Welcome to ${name}`, text})
      return {success: true}
    },
  },

  /** Comes before the new owner's account exists, so it only looks; `settleClaims` does the rest. */
  'mark-app-as-claimed': {
    who: 'anybody',
    run: call => ({success: settleClaim(call.records, idIn(call, 'databaseAppID'))}),
  },
} satisfies Endpoints

/** An app that was built for somebody stops looking for an owner once it has one. */
function settleClaim(records: Records, appID: string) {
  const creator = read<AppMetadata>(records, `/appsMetadata/${appID}`)?.creator
  if (!creator || isStaff(creator)) return false
  const flag = `/apps/${appID}/content/globalConfig/appIsUnclaimed`
  if (records.get(flag) !== null) records.update({[flag]: null})
  return true
}

export function settleClaims({records}: World) {
  dealWithEach(records, Object.keys(records.get('/appsMetadata') ?? {}), appID => settleClaim(records, appID))
}

/**
 * A phone may never tell that its person has joined. An invitation that stayed open would give them their rights again
 * after they were removed.
 */
export function settleInvitations(world: World) {
  const {records} = world
  const apps = read<Record<string, Record<string, string>>>(records, '/invitationGrants') ?? {}
  for (const [appID, grants] of Object.entries(apps)) {
    dealWithEach(records, Object.entries(grants), ([address, key]) => {
      const invitation = invitationAt(records, appID, key)
      if (!invitation || grantAt(appID, invitation.email) !== `/invitationGrants/${appID}/${address}`) return
      const uid = joinedWith(world, appID, invitation.email)
      if (uid) redeem(records, appID, key, uid)
    })
  }
}
