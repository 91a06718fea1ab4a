/*
 * Builds statues, minds and teams in memory for tests that need no server. Statue and Mind make
 * the pieces, Member joins a statue with its minds, and Team and PvpTeam pass the members on to
 * Fill, which sets number, kind and places.
 */
namespace Qov.Tests.Formation;

/// <summary>A small box: eight statues of five characters, eight minds,
/// three teams for the action battle and four for that of turns.</summary>
static class SampleTeams
{
    /// <summary>
    /// With a character of 0 the uid stands in for it: Statue(3) gets the statueId "3_01", and
    /// Statue(9, character: 3) gets the same one under another uid.
    /// </summary>
    public static StatueInfo Statue(int uid, int character = 0, StatueType type = StatueType.Brave, int hp = 1000, int atk = 100,
        int def = 100) => new()
        {
            statueuId = uid,
            statueId = $"{(character == 0 ? uid : character)}_01",
            charaTypeId = character == 0 ? uid : character,
            statueType = type,
            hp = hp,
            atk = atk,
            def = def,
            mindCapacity = 10,
            rare = 3,
        };

    public static EquipMindInfo Mind(int uid, int seq, int cost = 4) =>
        new() { minduId = uid, mindId = $"MIND_{uid:0000}", seq = seq, cost = cost, mindType = MindType.Ability };

    public static StatueSetting Member(StatueInfo statue, params List<EquipMindInfo> minds) =>
        new() { statueuId = statue.statueuId, statueInfo = statue, equipMindList = minds };

    public static TeamInfo Team(int num, BattleType type, bool isMain = false, params StatueSetting?[] members) =>
        Fill(new TeamInfo(), num, type, isMain, members);

    public static PvpTeamInfo PvpTeam(int num, params StatueSetting?[] members) =>
        Fill(new PvpTeamInfo { hp = 100 }, num, BattleType.DTBattle, false, members);

    static T Fill<T>(T team, int num, BattleType type, bool isMain, StatueSetting?[] members) where T : TeamInfo
    {
        (team.teamNum, team.stageType, team.mainFlg) = (num, type, isMain ? 1 : 0);
        // Members go by position: leader, left, right. A null or a missing one passes null for its
        // place, and a fourth would be ignored.
        team.teamOrder = new()
        {
            leaderStatue = members.ElementAtOrDefault(0), memberLeftStatue = members.ElementAtOrDefault(1),
            memberRightStatue = members.ElementAtOrDefault(2)
        };
        return team;
    }
}
