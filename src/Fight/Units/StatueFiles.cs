namespace Qov;

/// <summary>Whose files a battle has to load.</summary>
public static class StatueFiles
{
    /// <summary>Those of these statues, and of those whom they bring along.</summary>
    public static HashSet<int> Of(IEnumerable<BaseStatueInfo?> statues)
    {
        var ids = new HashSet<int>();
        foreach (var statue in statues)
        {
            if (statue is not { IsValid: true })
                continue;
            ids.Add(statue.personalSituationId);
            foreach (string additional in AdditionalStatueLoadTable.GetParameter(statue.statueId)?.additionalStatueIdList ?? [])
                ids.Add(ResourceConst.GetStatuePersonalSituationId(additional));
        }
        return ids;
    }
}
