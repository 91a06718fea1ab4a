/*
 * Plays the cue that fits the proxy's classification and rarity, passing its model along.
 */
using GwSystem.GwSound;
using static Qov.CharacterBoneList;

namespace Qov;

partial class DoPlaySound
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        Play(CueOf(proxy.ClassificationIdValue, proxy.Rare), proxy.StatueCueSheetKey, proxy.GetCharacterObject());
}
