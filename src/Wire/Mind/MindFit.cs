namespace Qov;

/// <summary>Who may carry a mind, and in which slot. Client and server go by the same rules.</summary>
public static class MindFit
{
    public const int Slots = 8;

    public static MindSeqType KindOf(int seq) => seq switch
    {
        >= 1 and <= 4 => MindSeqType.GoldenFrame,
        5 => MindSeqType.SkillFrame,
        6 => MindSeqType.SpSkillFrame,
        _ => MindSeqType.SubFrame,
    };

    /// <summary>
    /// Whether the mind's limits let the statue carry it. An empty entry lifts the limits by character and by attribute;
    /// in that by characteristic it says nothing, so that a list of nothing else shuts everybody out.
    /// </summary>
    public static bool Suits(BaseMindInfo mind, BaseStatueInfo statue) =>
        Allows(mind.limitCharaList, string.IsNullOrEmpty, id => id == statue.statueId)
        && Allows(mind.limitTribeList, static tribe => tribe == StatueAttributeType.None,
            tribe => statue.tribeTypeList.Exists(has => has.tribeTypeId == tribe))
        && (mind.limitStatueType == StatueType.None || mind.limitStatueType == statue.statueType)
        && Allows(mind.limitCharacteristicList, static _ => false, id => id != 0 && statue.characteristicList.Exists(has => has.id == id));

    static bool Allows<T>(List<T> limits, Predicate<T> lifts, Predicate<T> fits) =>
        limits.Count == 0 || limits.Exists(limit => lifts(limit) || fits(limit));
}
