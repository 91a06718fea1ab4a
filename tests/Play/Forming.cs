using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Forming
{
    /// <summary>Two members change places, one gets a mind; back asks, and home has the new leader, also on the next day.</summary>
    [Play]
    public static void The_new_leader_stands_at_home(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        player.Tap("buttonList/statue");
        player.WaitIdle();
        player.Tap("'Change the team'");
        player.WaitIdle();

        player.Tap("teamPanelGroupList[0]/placeButton");
        player.Tap("teamPanelGroupList[1]/placeButton");
        player.WaitIdle();
        Assert.Equal("Brenzi", player.Read("teamPanelGroupList[0]/nameText"));

        player.Tap("'Minds'");
        player.Tap("mindSelect/UnitThumb[1]");
        player.Tap("teamPanelGroupList[0]/equipMindList/MemberSlot[1]");
        player.WaitIdle();
        Assert.Equal("4", player.Read("teamPanelGroupList[0]/equipMindCapacityCurrentText"));

        player.Back();
        player.WaitFor("'Yes'");
        player.Tap("'Yes'");
        player.WaitIdle();
        Assert.Equal(ScneType.FormationGrowth, GameSceneSetManager.Instance.CurrentSceneType);

        for (int day = 0; day < 2; day++)
        {
            session.GoTo(ScneType.Mypage);
            Assert.NotNull(Scenes.FindObject("4020_0_brenzi"));
            session.Start();
        }
    }

    /// <summary>One press fills the team; then a member is looked at from near, with what she carries around her, and turned.</summary>
    [Play]
    public static void A_member_is_looked_at_from_near(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.FormationGrowth);
        player.Tap("changeTeams");
        player.WaitIdle();
        player.Tap("recommendButton");
        player.WaitIdle();
        player.Tap("autosetDecide");
        player.WaitIdle();
        player.Tap("decideButton");
        player.WaitIdle();

        player.Tap("leaderStatue");
        session.SkipHint();
        Assert.Equal("Dafwin", player.Read("plate/nameText"));
        Assert.NotNull(Scenes.FindObject("memory"));
        var statue = StatueAndPedestalObjectManager.Instance.GetSelectStatueObject("4010_01")!;
        player.Drag("plate/nameText", right: 200, up: 0);
        player.StepSeconds(1);
        Assert.NotEqual(0, statue.LocalAngles.Y);

        player.Tap("showRightMember");
        player.WaitIdle();
        Assert.Equal("Ilvaro", player.Read("plate/nameText"));
        player.Tap("viewModeButton");
        player.WaitIdle();
        player.Tap("photoModeButton");
        player.Back(); // from the picture to the statue
        player.WaitIdle();
        Assert.Equal("Ilvaro", player.Read("statueName"));
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal("Dafwin", player.Read("teamPlateList[0]/nameText"));
    }

    /// <summary>
    /// In a team for battles by hand: two minds that belong together are joined, a member goes and assists another one, and who led before
    /// stands aside. Each of it counts at once, also on the next day.
    /// </summary>
    [Play]
    public static void A_saved_team_is_changed_bit_by_bit(Session session)
    {
        var player = session.Player;
        session.Start();
        OpenTeamsByHand(session);
        player.Tap("teamPanelGroupList[0]/placeButton");
        session.SkipHint();
        player.Tap("mindChangeButton");
        session.SkipHint();
        Do("slotList/MemberSlot[0]", "mindSelectUI/UnitThumb[1]",
            "slotList/MemberSlot[1]", "mindSelectUI/UnitThumb[2]", "decideButton");
        Assert.NotNull(Scenes.FindObject("mindLink"));
        Assert.Equal("2", player.Read("currentEquipsNum"));

        Do("showRightMember", "statueChangeButton", "statueSelectUI/UnitThumb[0]", "decideButton"); // nobody stands there now
        Do("showLeftMember");
        player.Tap("assistChangeButton");
        session.SkipHint();
        Do("autsetButton", "autosetTypeButtonList/Button[1]", "decideButton");
        player.Back();
        player.WaitIdle();
        Do("teamPanelGroupList[0]/roleButton", "teamPanelGroupList[0]/roleButtonList/Button[2]");
        CheckTeam();

        session.Start();
        OpenTeamsByHand(session);
        CheckTeam();

        void Do(params string[] buttons)
        {
            foreach (string button in buttons)
            {
                player.Tap(button);
                player.WaitIdle();
            }
        }

        void CheckTeam()
        {
            var team = FormationSceneManager.Instance.GetSelectedTeamInfo()!;
            Assert.Equal(["4010_01", null, "4000_01"], GameConst.TeamMemberRoleList.Select(role => team.GetStatueInfo(role)?.statueId));
            var right = team.GetStatueSetting(TeamStatueRole.Right)!;
            Assert.Equal((2, "4020_01"), (right.mindLinkList.Count, Assert.Single(right.assistStatueList).statueId));
        }
    }

    /// <summary>From the desk a statue goes to where it grows: what has changed is saved on the way, and back leads to the statue, then
    /// to the team.</summary>
    [Play]
    public static void A_statue_is_looked_up_and_trained(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.FormationSimpleTop);
        foreach (string button in (string[])["teamPanelGroupList[0]/placeButton", "teamPanelGroupList[1]/placeButton",
            "teamPanelGroupList[0]/placeButton", "infoButton", "statueSelect/UnitThumb[3]"])
        {
            player.Tap(button);
            player.WaitIdle();
        }
        Assert.Equal("Dafwin", player.Read("memberTabs/nameText"));
        player.Tap("statueBuildButton");
        player.WaitFor("'Yes'");
        player.Tap("'Yes'");
        player.WaitIdle();
        Assert.Equal(ScneType.StatueBuildHome, GameSceneSetManager.Instance.CurrentSceneType);

        player.Back();
        player.WaitIdle();
        Assert.Equal("Dafwin", player.Read("memberTabs/nameText"));
        player.Back();
        player.WaitIdle();
        Assert.Equal("Brenzi", player.Read("teamPanelGroupList[0]/nameText"));
    }

    /// <summary>
    /// Against players a team may be empty, but somebody leads as long as there is one: the leader goes last, and who comes first leads,
    /// wherever the player put him.
    /// </summary>
    [Play]
    public static void A_team_of_the_arena_is_dissolved_and_begun_anew(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.FormationTop);
        Do("switchTeamToggleGroup/Option[1]");
        player.Tap("teamPanelGroupList[0]/placeButton");
        session.SkipHint();
        Replace("0", told: "The leader can only go last.");
        Do("showRightMember");
        Replace("0");
        Do("showRightMember");
        Replace("0");
        Do("showRightMember");
        Replace("0");
        Do("showRightMember");
        Replace("3", told: "Nobody leads yet. The statue becomes the leader.");
        Assert.Equal("Dafwin", player.Read("memberTabs/nameText"));
        player.Back();
        player.WaitIdle();
        var team = FormationSceneManager.Instance.GetSelectedTeamInfo()!;
        Assert.Equal(["4010_01", null, null], GameConst.TeamMemberRoleList.Select(role => team.GetStatueInfo(role)?.statueId));

        void Do(params string[] buttons)
        {
            foreach (string button in buttons)
            {
                player.Tap(button);
                player.WaitIdle();
            }
        }

        void Replace(string place, string? told = null)
        {
            Do("statueChangeButton", $"statueSelectUI/UnitThumb[{place}]");
            player.Tap("decideButton");
            if (told is not null)
            {
                player.WaitFor($"'{told}'");
                player.Tap("singleWindow/button");
            }
            player.WaitIdle();
        }
    }

    static void OpenTeamsByHand(Session session)
    {
        session.GoTo(ScneType.FormationGrowth);
        session.Player.Tap("oldModeButtonEvents");
        session.Player.WaitIdle();
    }

    /// <summary>The server says no while the player looks somebody up: he reads why, and is still at the desk with all that he has
    /// changed. Then he leaves without it.</summary>
    [Play]
    public static void A_refused_save_loses_nothing(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.FormationGrowth);
        player.Tap("changeTeams");
        player.WaitIdle();
        player.Tap("teamPanelGroupList[0]/placeButton");
        player.Tap("teamPanelGroupList[1]/placeButton");
        player.WaitIdle();
        player.Tap("teamPanelGroupList[0]/placeButton");
        player.Tap("infoButton");
        player.WaitIdle();

        way.Only = "set_team_all";
        way.Instead = Json.ToText(new ErrorResponse { status = ResponseParameterCode.Status.E_TEAM_CHARA_TYPE_DUPLICATE });
        player.Tap("decideButton");
        player.WaitFor("singleWindow/button");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        player.Back(); // from what he looked up to the team
        player.WaitIdle();
        Assert.Equal("Brenzi", player.Read("teamPanelGroupList[0]/nameText"));

        way.Instead = null;
        player.Back();
        player.WaitFor("'No'");
        player.Tap("'No'");
        player.WaitIdle();
        Assert.Equal(ScneType.FormationGrowth, GameSceneSetManager.Instance.CurrentSceneType);
        Assert.Single(way.Asked, "/team/set_team_all");
    }
}
