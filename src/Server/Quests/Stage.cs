namespace Qov.Server;

/// <summary>A chapter. Its texts are named after it: CHAPTER_01_01, CHAPTER_01_01_NAME, CHAPTER_01_01_SUMMARY.</summary>
public sealed class Chapter : ChapterInfo
{
    /// <summary>On no list. Its stages can be begun by those who know their names.</summary>
    public bool isHidden;
}

/// <summary>A stage. Its name is the text of its id.</summary>
public sealed class Stage : StageInfo
{
    [Names("chapter")] public string chapterId = "";

    /// <summary>What each statue of the team learns.</summary>
    public int levelExp;

    /// <summary>For every clear, for the first one, and once for all missions.</summary>
    public List<Reward> always = [], first = [], mastered = [];

    /// <summary>What enemies may leave behind, and how often one of them does, in percent.</summary>
    public List<Reward> drops = [];

    public int dropPercent;
    public List<Mission> missions = [];

    /// <summary>The label of what is told while it loads.</summary>
    [Names("text")] public string tip = "";
}

/// <summary>One area of a stage, in the order in which they are fought.</summary>
public sealed class Area : AreaInfo
{
    [Names("stage")] public string stageId = "";

    /// <summary>How hard its enemies hit, and how much they bear, in percent of a player's statue of the same level.</summary>
    public int strength = 100, toughness = 100;

    public List<Enemy> enemies = [];

    /// <summary>In the action battle: how they come. Without it all are there from the start.</summary>
    public List<Wave> waves = [];

    /// <summary>The hazard that it has, of gimmicks.csv.</summary>
    [Names("gimmick")] public string gimmick = "";

    /// <summary>Where the enemy of this number comes in: the wave, and his place in it.</summary>
    public (int Wave, int Offset) PlaceOf(int seq)
    {
        int wave = 1;
        foreach (var (size, _, _, _) in waves.TakeWhile(come => seq > come.Size))
        {
            seq -= size;
            wave++;
        }
        return (wave, seq);
    }
}

/// <summary>What lies in the air of an area, for everybody who fights there.</summary>
public sealed class Air : VorlanEffectInfo
{
    [Names("ability")] public string abilityId = "";
}

/// <summary>What an area itself does to those who fight in it.</summary>
public sealed class Gimmick : MapGimmickInfo
{
    /// <summary>Who appears beside the player and uses what he would help others with.</summary>
    [Names("statue")] public string helper = "";

    public int helperLevel = 1;
}

/// <summary>What hazards throw, in a cell "900001:900002:120:1:0": the mark, what falls, its strength, from which place to which.</summary>
static class Hazard
{
    public static MapGimmickBulletInfo Parse(string cell)
    {
        int[] numbers = [.. cell.Split(':').Select(static part => Csv.Value<int>(part))];
        return numbers is [var mark, var bullet, var strength, var start, var end]
            ? new() { predictbulletId = mark, bulletId = bullet, atk = strength, starPositionId = start, endPositionId = end }
            : throw new FormatException($"'{cell}' is nothing that falls");
    }
}

/// <summary>Those who come together, in a cell: "2" from the start, "1:zone" when somebody walks into the wave's zone; "2:again:4:8": four
/// times one of them comes back, eight seconds apart.</summary>
public sealed record Wave(int Size, bool HasZone, int Returns, int Seconds)
{
    public static Wave Parse(string cell) => cell.Split(':') switch
    {
        [var size] => new(Csv.Value<int>(size), false, 0, 0),
        [var size, "zone"] => new(Csv.Value<int>(size), true, 0, 0),
        [var size, "again", var times, var seconds] => new(Csv.Value<int>(size), false, Csv.Value<int>(times), Csv.Value<int>(seconds)),
        [var size, "zone", "again", var times, var seconds] =>
            new(Csv.Value<int>(size), true, Csv.Value<int>(times), Csv.Value<int>(seconds)),
        _ => throw new FormatException($"'{cell}' is no wave: write 2, 1:zone or 2:again:4:8"),
    };
}

/// <summary>
/// An enemy in a cell: "4010_01:3:guard", the statue, its level and how it fights; "3040_01:8:keeper:boss". Where turns are taken,
/// "5020_01:3:guard:waits" steps in for the first one who falls.
/// </summary>
public sealed record Enemy(string StatueId, int Level, string Ai, bool IsBoss, bool Waits)
{
    public static Enemy Parse(string cell) => cell.Split(':') is [var statue, var level, var ai, .. var rest]
        && rest is [] or ["boss"] or ["waits"] or ["waits", "boss"]
            ? new(statue, Csv.Whole(level, cell, least: 1, most: 200), ai, rest.Contains("boss"), rest.Contains("waits"))
            : throw new FormatException($"'{cell}' is no enemy: write statue:level:mind, behind it :waits if he steps in for another, "
                + "and :boss if he is the one to beat");
}

/// <summary>What a stage asks for before it lets anybody in.</summary>
static class Conditions
{
    /// <summary>"31:10", ten of item 31.</summary>
    public static StartConditionItemInfo Item(string cell) => cell.Split(':') is [var item, var count]
        ? new() { itemId = Csv.Value<int>(item), count = Csv.Value<int>(count) }
        : throw new FormatException($"'{cell}' is no price");

    /// <summary>"Turn:0:600": what counts for a stage's score, and for how much at least and at most.</summary>
    public static EventPointSettingInfo Score(string cell) => cell.Split(':') is [var type, var min, var max]
        ? new()
        {
            type = Csv.Value<DTBattlePointSettingType>(type),
            min = Csv.Value<int>(min),
            max = Csv.Value<int>(max),
        }
        : throw new FormatException($"'{cell}' is no score");

    /// <summary>"StatueID:1:4010_01", or "UserRank:1:10"; with 0 in the middle it must not be so.</summary>
    public static StartConditionInfo Team(string cell) => cell.Split(':') is [var type, var option, var value]
        ? new()
        {
            type = Csv.Value<StartConditionType>(type),
            optionType = Csv.Value<int>(option),
            value = value,
        }
        : throw new FormatException($"'{cell}' is no condition");
}
