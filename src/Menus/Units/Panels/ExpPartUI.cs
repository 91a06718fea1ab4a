namespace Qov;

/// <summary>A unit's way to its next level, now and with what it is about to get.</summary>
public static class ExpPartUI
{
    /// <param name="Level">The level that is reached.</param>
    /// <param name="Done">The experience since that level began.</param>
    /// <param name="Whole">What the level takes from its beginning to its end; 0 at the highest.</param>
    public readonly record struct Way(int Level, int Done, int Whole)
    {
        public int Rest => Whole - Done;

        /// <summary>How much is missing to the next level, in words.</summary>
        public string RestText => Whole == 0
            ? TextManager.Instance.GetString("Unit_Highest") : TextManager.Instance.GetStringFormat("Unit_Next", Rest);
    }

    public static Way GetWay(BaseStatueInfo statue, int addedExp = 0) =>
        GetWay(statue.GetLevelAddedExp(addedExp), statue.maxLevel, statue.exp + addedExp, level => statue.GetLevelTableData(level).exp);

    public static Way GetWay(BaseMindInfo mind, int addedExp = 0) =>
        GetWay(mind.GetLevelAddedExp(addedExp), mind.maxLevel, mind.exp + addedExp, level => mind.GetLevelTableData(level).exp);

    static Way GetWay(int level, int maxLevel, int exp, Func<int, int> begins)
    {
        if (level >= maxLevel)
            return new(level, 0, 0);
        int begin = begins(level);
        return new(level, Math.Max(0, exp - begin), begins(level + 1) - begin);
    }

    public static void SetupExpStatus(BaseImgScript? gauge, BaseTextBox? restExp, BaseTextBox? addExp, BaseStatueInfo statue,
        int addedExp = 0) =>
        Show(gauge, restExp, addExp, GetWay(statue, addedExp), addedExp);

    public static void SetupExpStatus(BaseImgScript? gauge, BaseTextBox? restExp, BaseTextBox? addExp, BaseMindInfo mind,
        int addedExp = 0) =>
        Show(gauge, restExp, addExp, GetWay(mind, addedExp), addedExp);

    static void Show(BaseImgScript? gauge, BaseTextBox? restExp, BaseTextBox? addExp, Way way, int addedExp)
    {
        bool isHighest = way.Whole == 0;
        gauge?.SettingUpdate(isHighest ? 1 : way.Done, isHighest ? 1 : way.Whole);
        restExp?.SetText(way.RestText);
        UIUtil.SetNumberText(addExp, addedExp, addPlus: true);
    }
}
