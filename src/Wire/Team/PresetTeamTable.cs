namespace Qov;

/// <summary>Teams that stages lend to whoever plays them.</summary>
public sealed partial class PresetTeamTable : Record
{
    public sealed partial class Param : Record
    {
        [Names("lent team")] public string presetTeamId = "";

        /// <summary>What all of them have reached.</summary>
        public int level;

        /// <summary>Leader, left and right.</summary>
        [Names("statue")] public List<string> statues = [];

        /// <param name="teamNum">The player's own team that stays at home.</param>
        public TeamInfo Form(int teamNum, Func<string, int, StatueInfo> statueAt)
        {
            var places = statues.ConvertAll(id => new StatueSetting { statueInfo = statueAt(id, level) });
            return new()
            {
                teamNum = teamNum,
                teamOrder = new() { leaderStatue = places[0], memberLeftStatue = places[1], memberRightStatue = places[2] },
            };
        }
    }

    static Dictionary<string, Param> teams = [];

    public List<Param> paramList = [];

    [MasterTable]
    public static void Use(PresetTeamTable table) => teams = table.paramList.ToDictionary(static row => row.presetTeamId);

    public static Param? Find(string presetTeamId) => teams.GetValueOrDefault(presetTeamId);
}
