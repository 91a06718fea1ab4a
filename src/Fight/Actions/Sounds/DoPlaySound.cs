/*
 * Plays one sound cue as the action is entered and sets its place once. OnEnter asks the virtual
 * CueOf for the number, which a subclass can work out from the fighter's classification and
 * rarity; Play then lets soundType choose the player. Without a Fighter nothing is played, but the
 * base OnEnter still runs.
 */
using GwSystem.GwSound;
using static Qov.CharacterBoneList;

namespace Qov;

/// <summary>A sound from where it stands, or from one of its bones.</summary>
public partial class DoPlaySound : InstantAction
{
    public enum SoundType { ResidentSe, BattleResidentSe, StatueActionSe, Voice }

    [Authored] public SoundType soundType = SoundType.ResidentSe;
    [Authored] public int cueId = 0;
    [Authored] public Bone bone = Bone.NULL;

    protected virtual int CueOf(int classification, int? rarity) => cueId;

    protected override void OnEnter()
    {
        if (Fighter is not null)
            Play(CueOf(Fighter.ClassificationIdValue, Fighter.Rarity), Fighter.Voice, Fighter.Figure);
        base.OnEnter();
    }

    void Play(int cue, StatueCueSheetKey statue, GwSystem.GwObject.BaseObject? source)
    {
        var sound = soundType switch
        {
            SoundType.ResidentSe => GameSoundUtil.PlayResidentSE((SoundCueSheet.sysresi)cue),
            SoundType.BattleResidentSe => GameSoundUtil.PlayBattleSE((SoundCueSheet.battle)cue),
            SoundType.StatueActionSe => GameSoundUtil.PlayStatueActionSE(statue, cue),
            _ => GameSoundUtil.PlayStatueVoice(statue, cue),
        };
        // The sound has already been started here: without a figure it merely gets no position.
        if (!sound.Valid || source is null)
            return;
        // Falls back to the figure's own object if it has no bones or the lookup gives null.
        var place = (source as IBoneOwner)?.BoneTable.GetBoneTransform(bone) ?? source.Object;
        SoundPlayerManager.Instance.SetPosition(sound, place.Position);
    }
}

/// <summary>What a statue says in a menu: each kind of them says something else.</summary>
public sealed partial class DoPlaySoundAutoSetCueId : DoPlaySound
{
    public enum VoiceSituationScene { Mypage, Gasha, Formation }

    /// <summary>Cues of kinds begin here, and those of special statues so much later.</summary>
    const int FirstKind = 50, Special = 50;

    [Authored] public VoiceSituationScene voiceSituationScene = VoiceSituationScene.Mypage;

    /// <summary>
    /// Without a rarity the authored cueId stands.
    /// </summary>
    protected override int CueOf(int classification, int? rarity) =>
        rarity is { } rare ? CueOf(voiceSituationScene, classification, rare) : cueId;

    /// <returns>0 for nothing to say.</returns>
    public static int CueOf(VoiceSituationScene scene, int classification, int rarity)
    {
        int situation = scene switch
        {
            VoiceSituationScene.Mypage => 1,
            VoiceSituationScene.Gasha => rarity is >= 3 and <= 6 ? rarity : 0,
            _ => 10,
        };
        // Must leave before the sums below, which would turn 0 into a cue such as 5200.
        if (situation == 0)
            return 0;
        if (classification % 10 > 7)
            situation += Special;
        // The tens digit picks the hundreds: classification 23 on Mypage gives (2 + 50) * 100 + 1
        // = 5201, and 28 gives 5251.
        return (classification / 10 % 10 + FirstKind) * 100 + situation;
    }
}
