using Qov.Server;

namespace Qov.Desktop;

/// <summary>A team that nobody has to own: for seeing what somebody does in a battle.</summary>
static class TriedTeam
{
    const int Level = 20;

    /// <summary>The same dice each time, and who was asked for.</summary>
    public static Action<VorlanQuestSceneManager> For(Options options) => quest =>
    {
        quest.dtBattleSeed = options.Seed;
        if (options.Team is { } team)
            quest.selectedTeamInfo = Make(team);
    };

    /// <param name="statues">Up to three; one behind a + helps the first.</param>
    static TeamInfo Make(string statues)
    {
        var world = new World(new ServerOptions { DataFolder = "" });
        var members = new List<StatueSetting>();
        foreach (string word in statues.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.StartsWith('+'))
                Help(members[0], Statue<AssistStatueEquipInfo>(word[1..]));
            else
                members.Add(new() { statueInfo = Statue<StatueInfo>(word) });
        return new()
        {
            teamNum = 1,
            teamOrder = new()
            {
                leaderStatue = members[0],
                memberLeftStatue = members.ElementAtOrDefault(1),
                memberRightStatue = members.ElementAtOrDefault(2),
            },
        };

        static void Help(StatueSetting member, AssistStatueEquipInfo assist)
        {
            assist.seq = member.assistStatueList.Count + 1;
            member.assistStatueList.Add(assist);
        }

        T Statue<T>(string id) where T : BaseStatueInfo, new() => world.StatueAt<T>(id, Level);
    }
}
