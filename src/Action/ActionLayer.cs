/*
 * Plugs the action battle into registries that belong to other layers. Register is the one entry:
 * it hands over the table of managers, the master tables, the running battle, the source of drops
 * and the steps for returning to the title and changing the screen. What it passes on are mostly
 * delegates, so a manager's Instance is looked up when a step runs and needn't exist at
 * registration.
 */
using GwSystem.GwIO;

namespace Qov;

/// <summary>What the battle by hand gives to the layers below it, each thing at its numbered place.</summary>
public static class ActionLayer
{
    /// <summary>
    /// The leading number and Frame are separate orders: BulletManager stands at 48 but has Frame
    /// 21, below the 22 of AttackCollisionManager, which stands at 26.
    /// </summary>
    static readonly ManagerPlace[] managers =
    [
        new(16, CollisionManager.CreateInstance, Frame: 11),
        new(17, CameraManager.CreateInstance, Frame: 12, FrameEnd: 1,
            When: () => CameraManagerProxy.Mode == CameraManagerProxy.CameraMode.ActionBattle),
        new(20, VorlanQuestManager.CreateInstance, Frame: 14),
        new(21, VSBattleSceneManager.CreateInstance, Frame: 15),
        new(22, GameObjectManager.CreateInstance),
        new(23, GameObjectSpawnManager.CreateInstance, Frame: 16, FrameEnd: 3),
        new(24, TeamManager.CreateInstance, Frame: 17),
        new(25, GamePlayPadManager.CreateInstance, Frame: 18),
        new(26, AttackCollisionManager.CreateInstance, Frame: 22, FrameEnd: 6, FixedStep: 1),
        new(30, BattleManager.CreateInstance, Frame: 23),
        new(33, AI.AIDataManager.CreateInstance),
        new(40, AI.QovAIBlackboard.CreateInstance),
        new(48, BulletManager.CreateInstance, Frame: 21),
        new(63, MapGimmickObjectManager.CreateInstance),
    ];

    public static void Register()
    {
        ManagerRegister.Add(managers);
        MasterTables.Add(ActionTables.AddTo);
        AffectGroup.OfPanels[BattleType.Battle] = static () => new AffectStatus();
        AI.AIDataManager.Register();
        RunningBattle.Register(BattleType.Battle, new ActionBattle());
        // BattleManager.Instance is touched only while the running battle is by hand; otherwise
        // this source yields null.
        UIUtil.BattleDrops.Add(static () => RunningBattle.Current.IsByHand ? BattleManager.Instance.getDropItemInfo : null);
        ReturnToTitle.Steps.Add(105, "action battle", static () => VorlanQuestManager.Instance.BreakOff());
        ReturnToTitle.Steps.Add(107, "versus battle", static () => VSBattleSceneManager.Instance.BreakOff());
        ReturnToTitle.Steps.Add(111, "battle objects", static () => GameObjectManager.Instance.DeleteAllObject());
        // Numbered relative to ClearLibraries, so it keeps its distance of two if that constant
        // moves.
        ScreenChange.Steps.Add(ScreenChange.ClearLibraries + 2, "collisions",
            static () => CollisionManager.Instance.ClearCollisionObjAll());
    }
}
