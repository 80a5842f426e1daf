import {useState} from 'react'
import {fullName} from '#/core/names'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useScreenView} from '#/ui/useScreenView'
import {UserEditor} from '../memberEditor/UserEditor'
import {MemberStatus} from './MemberStatus'

/** One member or one invitation. */
export function ManageUser({route}: ScreenProps<'manageUser'>) {
  const {user, onUserUpdated, onUserDeleted, isFromChat, disableUserEditing, renderCustomTopContent} =
    route?.params ?? {}
  const {uid, email} = user ?? {}
  useScreenView('manageUser', {details: {email, uid}})
  const [isGone, setIsGone] = useState(false)

  return (
    <ScreenContainer title={fullName(user) || 'Manage Member'}>
      {user ? (
        <>
          {isGone ? null : renderCustomTopContent ? renderCustomTopContent(user) : <MemberStatus user={user} />}
          <UserEditor
            user={user}
            onUserUpdated={onUserUpdated}
            onUserDeleted={(id, removal) => {
              // `removal` is undefined if somebody else had already removed the member.
              setIsGone(!removal)
              onUserDeleted?.(id, removal)
            }}
            isFromChat={isFromChat}
            isInvitation={user.isInvitation}
            disableEditing={disableUserEditing || uid === Glob.get('demoAccountUserID')}
          />
        </>
      ) : null}
    </ScreenContainer>
  )
}
