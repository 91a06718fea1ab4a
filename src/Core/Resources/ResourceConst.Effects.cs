using static GwSystem.GwFrameWork.HashString;

namespace Qov;

// Timelines of effects that the code plays by itself.
public static partial class ResourceConst
{
    /// <summary>For each kind of hit: the timeline of the first hit, and that of those that follow in a row, or none.</summary>
    public static readonly Dictionary<HitEffectType, HashString[]?> HitEffectTimelineIdTable = new()
    {
        [HitEffectType.None] = null,
        [HitEffectType.KnockS] = Timelines("00"),
        [HitEffectType.KnockL] = Timelines("01"),
        [HitEffectType.SlashS] = Timelines("06"),
        [HitEffectType.SlashL] = Timelines("07"),
        [HitEffectType.ExplosionS] = Timelines("12"),
        [HitEffectType.ExplosionM] = Timelines("13"),
        [HitEffectType.ExplosionL] = Timelines("14"),
        [HitEffectType.KnockS_Loop] = Timelines("02", "03"),
        [HitEffectType.KnockL_Loop] = Timelines("04", "05"),
        [HitEffectType.SlashS_Loop] = Timelines("08", "09"),
        [HitEffectType.SlashL_Loop] = Timelines("10", "11"),
        [HitEffectType.ExplosionS_Loop] = Timelines("112", "113"),
        [HitEffectType.ExplosionM_Loop] = Timelines("114", "115"),
        [HitEffectType.ExplosionL_Loop] = Timelines("116", "117"),
        [HitEffectType.Shave_Loop] = Timelines("159", "160"),
        [HitEffectType.Armor] = Timelines("118"),
        [HitEffectType.Armor_Loop] = Timelines("119", "120"),
    };

    public static readonly Dictionary<ExHitEffectType, HashString> ExHitEffectTimelineIdTable = new()
    {
        [ExHitEffectType.Shock] = Create("tl_res_30"),
        [ExHitEffectType.Freeze] = Create("tl_res_33"),
        [ExHitEffectType.Burn] = Create("tl_res_36"),
    };

    public static readonly HashString[] KivaKivaModeTimelineIdList = [Create("tl_res_167"), Create("tl_res_168"), Create("tl_res_169")];

    public static readonly Dictionary<SkillCharacterType, HashString> SkillCharacterAppearTimelineIdList = new()
    {
        [SkillCharacterType.CadaverATK] = Create("tl_3150_20"),
        [SkillCharacterType.CadaverDEF] = Create("tl_3150_20"),
    };

    public static readonly int[] TimeStopTimelineIndexList = [97, 98, 99];
    public static readonly int[] TimeSkipTimelineIndexList = [91, 92, 93];
    public static readonly int[] SkillCharacterResidentAuraTimelineId = [60, 61];
    public static readonly int[] HighModeAuraTimelineId = [76, 77];

    /// <summary>The effect that closes a wipe; empty for a type without one.</summary>
    public static string GetInWipeEffectName(InWipeType type) => WipeName((int)type, 131);

    /// <summary>The effect that opens it again.</summary>
    public static string GetOutWipeEffectName(OutWipeType type) => WipeName((int)type, 132);

    /// <summary>Their timelines are numbered in pairs, in and out.</summary>
    static string WipeName(int type, int first) => type is >= 1 and <= 8 ? $"{ResidentEffectTimeLinePrefix}{first + 2 * type}" : "";

    static HashString[] Timelines(string first, string following = "") =>
        [Create(ResidentEffectTimeLinePrefix + first), following == "" ? default : Create(ResidentEffectTimeLinePrefix + following)];
}
