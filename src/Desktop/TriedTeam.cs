using System.Globalization;
using Qov.Server;

namespace Qov.Desktop;

/// <summary>A team that nobody has to own: for seeing what somebody does in a battle.</summary>
static class TriedTeam
{
    const int PlainLevel = 20;

    /// <summary>The same dice each time, who was asked for, and where.</summary>
    public static Action<VorlanQuestSceneManager> For(Options options) => quest =>
    {
        quest.Try(options.Seed, options.Team is { } team ? Make(team) : null, options.Area?.Number);
        if (options is { Team: null, Area: { } area })
            for (int member = 0; member < 3; member++)
                if (quest.selectedTeamInfo?.GetStatueInfo(member) is { IsValid: true } statue)
                    Viewer.LevelEditorController.UpdateLevel(statue, area.Level);
    };

    /// <param name="statues">Up to three; one behind a + helps the first. "@40" is the level of all that follow, "MIND_0001" a mind for the
    /// last one, fully trained.</param>
    static TeamInfo Make(string statues)
    {
        var world = Client.ReadWorld();
        var members = new List<StatueSetting>();
        int level = PlainLevel;
        foreach (string word in statues.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.StartsWith('@'))
                level = int.Parse(word[1..], CultureInfo.InvariantCulture);
            else if (world.Minds.TryGetValue(word, out var mind))
                Wear(members[^1], world.MindAt(word, mind.maxLevel).Copy<EquipMindInfo>());
            else if (word.StartsWith('+'))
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

        static void Wear(StatueSetting member, EquipMindInfo mind)
        {
            mind.seq = member.equipMindList.Count + 1;
            member.equipMindList.Add(mind);
        }

        T Statue<T>(string id) where T : BaseStatueInfo, new() => world.StatueAt<T>(id, level);
    }
}
