/*
 * Starts making a skill character for the proxy, with the authored type, offsets and first action
 * set.
 */
using System.Numerics;

namespace Qov;

partial class DoCreateSkillCharacter
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => dtbattle.CharacterProxyManager.Instance.StartCreateSkillCharacter(
        proxy.Handle, type, positionOffset, rotationOffset, HashString.Create(InitialActionSetId), InitialActionSetEntryId);
}
