using GwSystem.GwUI;

namespace Qov;

/// <summary>A member of a team: his face, what he still bears, whether he leads, and when he may come again.</summary>
public partial class TeamIconController : Component
{
    [Authored] public ButtonTouchEvent button;
    [Authored] SceneObject thumnail;
    [Authored] HPBarController hpbarController;
    [Authored] UnitInfoController unitController;
    [Authored] StatusIcons statusIcons;

    TeamUnitInfo? teamUnitInfo;

    public ObjectHandle targetObjectHandle => teamUnitInfo?.objHandle ?? default;

    /// <param name="unit">Nobody: an empty place.</param>
    public void Set(TeamUnitInfo? unit)
    {
        teamUnitInfo = unit;
        unitController.Show(unit is null ? UnitInfoController.State.Disable : UnitInfoController.State.Normal);
        button.Object.Active = hpbarController.Object.Active = unit is not null;
        statusIcons.Show(unit?.Character?.Affect.IconBits ?? 0); // a battle that was broken off goes on with them
        if (unit?.Character?.Status is CharacterStatus status)
            Thumbnails.ShowStatue(thumnail, status.param.statueId);
    }

    public void SetStatus(int statusBits) => statusIcons.Show(statusBits);

    protected override void OnFrame()
    {
        if (teamUnitInfo?.Character is not { Status: { } status } character)
            return;
        bool leads = character.MyTeam?.GetCurrentTeamControllerCharacter() == character;
        var standing = leads ? UnitInfoController.State.Lead : UnitInfoController.State.Normal;
        unitController.Show(status.IsDead() ? UnitInfoController.State.Die : standing);
        hpbarController.UpdateSettings(character);
        unitController.UpdateInterval(teamUnitInfo.GetIntervalTimeSec, teamUnitInfo.GetMaxInternalTimeSec());
    }
}
