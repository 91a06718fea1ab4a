using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.BattleManager;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class BattleKeys
{
    /// <summary>By the keyboard alone. What can't be done now is heard by the battle, but nobody does it; a tap takes the result's numbers
    /// to their end.</summary>
    [Play]
    public static void A_player_fights_with_his_keys(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        int gold = int.Parse(player.Read("moneyText"));
        var fight = new Fight(player);
        fight.Begin("STAGE_02_01_01");
        fight.UntilActs();

        int heard = 0;
        BattleManager.Instance.RegistBattleEvent((happening, _, _, _) =>
            heard += happening is BattleEventType.Skill1Trigger or BattleEventType.SPSkill1Trigger ? 1 : 0);
        player.Press(Key.U); // no lesson has led to that button yet
        var led = TeamManager.Instance.GetControllerCharacter()!;
        float Rest() => led.Status!.GetSkillCoolTimeCurrent(SkillSlotType.Skill1);
        player.Press(Key.K);
        player.Wait(() => Rest() < led.Status!.GetSkillCoolTimeMax(SkillSlotType.Skill1), "the skill");
        player.StepSeconds(2);
        float before = Rest();
        player.Press(Key.K);
        player.StepSeconds(1);
        Assert.Equal((true, 2), (Rest() > before, heard));

        fight.Until(() =>
        {
            player.Press(Key.D2);
            return TeamManager.Instance.GetControllerCharacter() != led;
        }, "the second one of the team");

        player.Back();
        player.Tap("areaInfoButton");
        player.StepSeconds(0.5);
        player.Back(); // only to the menu
        player.StepSeconds(0.5);
        Assert.True(player.CanTap("resumeButton"));
        player.Back();
        fight.Until(() => !player.Sees("resumeButton"), "the fight after the menu");

        player.Press(Key.T);
        fight.Until(() => player.Sees("addGold"), "the result");
        player.StepSeconds(0.6);
        foreach (var touch in (InputKind[])[InputKind.TouchDown, InputKind.TouchUp])
            Game.Step(1.0 / 60, [new(touch) { Position = new(300, 300) }]); // wherever it is, also on the numbers
        player.StepSeconds(0.1);
        int won = RequestResponseManager.Instance.GetResponse<VorlanEndResponse>()!.gold;
        Assert.Equal(($"{gold + won}", $"+{won}"), (player.Read("currentGold"), player.Read("addGold")));
        fight.Until(() => player.CanTap("resultEndButton"), "the end of the result");
    }
}
