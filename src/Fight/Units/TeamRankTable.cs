/*
 * Turns a team's summed values into a score and the score into a rank, by the rows of the table
 * that Use puts in place.
 */
namespace Qov;

/// <summary>
/// Keep the order rising: the numbers index names, and Max compares ranks by them.
/// </summary>
public enum FormationTeamRank { E, D, C, B, A, S, SPlus, SS, SSPlus, SSS, SSSPlus }

/// <summary>The score that each rank takes.</summary>
public sealed partial class TeamRankTable : Record
{
    public sealed partial class Param : Record
    {
        public FormationTeamRank rank;
        public int passingScore;
    }

    static readonly string[] names = ["E", "D", "C", "B", "A", "S", "S+", "SS", "SS+", "SSS", "SSS+"];

    /// <summary>As players read it.</summary>
    public static string NameOf(FormationTeamRank rank) => names[(int)rank];

    public List<Param> paramList = [];

    /// <summary>None while the asset is missing.</summary>
    public static TeamRankTable? Table { get; private set; }

    [MasterTable]
    public static void Use(TeamRankTable? table) => Table = table;

    public FormationTeamRank AnalyzeTeamRank(long hp, int atk, int def, int gauge, int mindCapacity, out int score)
    {
        score = 0;
        if (paramList.Count == 0)
            return FormationTeamRank.E;
        // The lambda below cannot capture an out parameter, hence the local.
        int sum = score = TeamScore.Of(hp, atk, def, gauge, mindCapacity);
        // Rows may stand in any order. With D at 100 and C at 200, a score of 150 gives D; if no
        // row is reached, the default is E.
        return paramList.Where(row => row.passingScore <= sum).Select(static row => row.rank).DefaultIfEmpty().Max();
    }
}
