using Qov.Tests.Screens;

namespace Qov.Tests.Battle;

/// <summary>What a rush makes of a team.</summary>
public class RushTests : ScreenTest
{
    /// <summary>
    /// HP, attack and defence of the one who is led, then of the others: in the middle of a rush that burns one gauge, and after it.
    /// A loner takes from them what they are best at, for as long as it lasts; who unites them pays, and they keep what he has burnt.
    /// </summary>
    [Theory]
    [InlineData(StatueType.Maverick, "1000 130 130, 920 100 100, 920 100 100", "1000 100 100, 880 100 100, 880 100 100")]
    [InlineData(StatueType.Unity, "960 100 100, 1000 100 100, 1000 100 100", "940 98 98, 1000 102 102, 1000 102 102")]
    [InlineData(StatueType.Brave, "1000 100 100, 1000 100 100, 1000 100 100", "1000 100 100, 1000 100 100, 1000 100 100")]
    public void Others_stand_behind_the_one_who_is_led(StatueType type, string during, string after)
    {
        var battle = BattleManager.Instance;
        battle.battleMode = BattleManager.BattleMode.Vorlan;
        battle.ChangeMode(BattleManager.Mode.Battle);
        KivakiModeSetting.Use(GameTables.Table<KivakiModeSetting>("kivakimode_setting"));
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam, static () => new VorlanTeamController(isControlTeam: true));
        CharacterObject[] members = [.. new[] { type, StatueType.Brave, StatueType.Tenacity }.Select(Member)];
        foreach (var member in members)
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, member.Handle);
        team.ChangeControllUnit(0, forceChange: true);
        battle.kivakiModeManager.KivakiGaugeCountMax = 1;
        battle.kivakiModeManager.CurrentKivakiPoint = KivakiModeManager.KivakiGaugePointCapacity;
        battle.kivakiModeManager.TryBeginKivakiMode();

        Pass(1.1);
        Assert.Equal(during, Tell());
        Pass(1);
        Assert.Equal(after, Tell());

        string Tell() => string.Join(", ", members.Select(static member => member.Status!)
            .Select(static status => $"{status.GetHp()} {status.GetOffensePower()} {status.GetDefensePower()}"));
    }

    static CharacterObject Member(StatueType type)
    {
        var member = ActionWorld.Fighter(CharacterSide.Player);
        ((CharacterStatus)member.Status!).SetStatueInfo(
            new(new BaseStatueInfo { statueType = type, hp = 1000, atk = 100, def = 100 }, CharacterSide.Player));
        return member;
    }

    static void Pass(double seconds) => Game.StepUntil(static () => false, seconds);
}
