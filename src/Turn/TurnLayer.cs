/*
 * Plugs the turn battle into the registries and hooks of the layers below, which thus can use it
 * without naming its types. Register does it all in one go: managers, tables, factories, the
 * running battle, its drops and the step that breaks it off on the return to the title.
 */
using GwSystem.GwIO;

namespace Qov;

/// <summary>What the battle in turns gives to the layers below it, each thing at its numbered place.</summary>
public static class TurnLayer
{
    static readonly ManagerPlace[] managers =
    [
        new(18, dtbattle.CameraManager.CreateInstance, Frame: 12, FrameEnd: 1,
            When: () => CameraManagerProxy.Mode == CameraManagerProxy.CameraMode.DtBattle),
        new(65, dtbattle.BattleProxy.CreateInstance, Frame: 19),
        new(66, dtbattle.CharacterProxyManager.CreateInstance, Frame: 20, FrameEnd: 4),
        new(67, dtbattle.BattleUIManager.CreateInstance),
    ];

    public static void Register()
    {
        ManagerRegister.Add(managers);
        MasterTables.Add(TurnTables.AddTo);
        AffectGroup.OfPanels[BattleType.DTBattle] = static () => new dtbattle.CharacterAffectGroup();
        // Figures is read only when a presentation is made, so it may be set after this line, as
        // it is below. If it is null or gives null, PanelFigures steps in.
        dtbattle.BattleProxy.CreatePresentation = static data =>
            new dtbattle.BattlePresentation(dtbattle.BattlePresentation.Figures?.Invoke(data)
                ?? new dtbattle.PanelFigures(dtbattle.BattleUIManager.Instance.HostComponent));
        dtbattle.BattlePresentation.Figures = dtbattle.BattleFigures.Create;
        dtbattle.BattleProxy.Stage = new dtbattle.BattleFigures();
        RunningBattle.Register(BattleType.DTBattle, new dtbattle.TurnBattle());
        UIUtil.BattleDrops.Add(static () =>
            dtbattle.BattleProxy.BattleManager?.Blackboard.DropItemList.ConvertAll(static drop =>
            new DropInfo { dataType = drop.dataType, dataId = drop.dataId, count = drop.count }));
        ReturnToTitle.Steps.Add(103, "turn battle", dtbattle.BattleProxy.BreakOff);
    }
}
