using static Qov.SoundVoiceLimitGroup;

namespace Qov;

/// <summary>A statue's sounds, and whose turn it is when it speaks.</summary>
public readonly record struct StatueCueSheetKey(int personalSituationId, SoundVoiceLimitGroup voiceLimitGroup)
{
    /// <summary>The key of a character that a skill of this one summons: it speaks in a group of its own.</summary>
    public static StatueCueSheetKey CreateSubStatueCueSheetKey(StatueCueSheetKey owner, int statuePersonalSituationId) =>
        new(statuePersonalSituationId, owner.voiceLimitGroup switch
        {
            >= VLG_BATTLE_BOSS1 and <= VLG_BATTLE_BOSS_SUP and var boss => boss - VLG_BATTLE_BOSS1 + VLG_BATTLE_SKILL_B1,
            >= VLG_BATTLE_PLAYER1P and <= VLG_BATTLE_PLAYER3P and var player => player - VLG_BATTLE_PLAYER1P + VLG_BATTLE_SKILL_CHAR1,
            VLG_BATTLE_ENEMY => VLG_BATTLE_SKILL_ENE,
            VLG_BATTLE_SUPPORT => VLG_BATTLE_SKILL_SUP,
            _ => VLG_NONE,
        });

    public override string ToString() => $"PersonalSituationId : {personalSituationId} VoiceLimitGroup : {voiceLimitGroup}";
}
