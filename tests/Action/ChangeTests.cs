/*
 * Lets the first of three fighters run the action that hands over to a comrade, and checks who is
 * in play then, where he stands and whether the one who left is dead. The HP in the rows decide
 * who can step in: with 0 one is passed over.
 */
using Qov.Tests.Screens;

namespace Qov.Tests.Battle;

/// <summary>One who gives way to another of his team in the middle of an action.</summary>
public class ChangeTests : ScreenTest
{
    /// <summary>HP of the three, the first in play; then who is, and what they have.</summary>
    [Theory]
    [InlineData(DoChangePlayerCharacter.ChangeType.LowestHpMember, "900 500 500", false, 2)] // of two alike the later one
    [InlineData(DoChangePlayerCharacter.ChangeType.LowestHpMember, "900 0 700", false, 2)]
    [InlineData(DoChangePlayerCharacter.ChangeType.NextIconMember, "900 500 100", false, 1)]
    [InlineData(DoChangePlayerCharacter.ChangeType.NextIconMember, "900 0 100", true, 2)]
    [InlineData(DoChangePlayerCharacter.ChangeType.NextIconMember, "900 0 0", false, 0)]
    public void Somebody_else_steps_in(DoChangePlayerCharacter.ChangeType type, string hp, bool killSelf, int inPlay)
    {
        BattleManager.Instance.battleMode = BattleManager.BattleMode.Vorlan;
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam, static () => new VorlanTeamController(isControlTeam: true));
        CharacterObject[] members = [.. hp.Split(' ').Select(static left =>
        {
            var member = ActionWorld.Fighter(CharacterSide.Player);
            member.Status!.SetHp(int.Parse(left));
            return member;
        })];
        foreach (var member in members)
            team.AddManageCharacter(TeamUnitInfo.MemberType.Team, member.Handle);
        // The index follows the order in which the members were added, so the first HP in the text
        // belongs to the one who gives way.
        team.ChangeControllUnit(0, forceChange: true);
        members[0].Position = new(3, 0, 4);
        var machine = members[0].Object.Add<StateMachine>();
        // Installing enters the state and runs the action at once; no frame is stepped before the
        // checks.
        machine.Install(new("change", new MachineState("Change",
            new DoChangePlayerCharacter { changeType = type, killSelf = killSelf, positionOffset = new(0, 0, 1) })));
        Assert.Equal(members[inPlay], team.GetControllerCharacter());
        Assert.Equal(killSelf, members[0].Status!.IsDead());
        // The newcomer appears at the other's place plus the offset, (3, 0, 4) + (0, 0, 1). If
        // nobody else lives, the first stays and no place is checked.
        if (inPlay > 0)
            Assert.Equal(new(3, 0, 5), members[inPlay].Position);
    }
}
