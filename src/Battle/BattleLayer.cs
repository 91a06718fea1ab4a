/*
 * Connects the battle code to the layers below, which know it only through the tables, factories
 * and callbacks filled in here. Register lets CoreLayer go first, then adds the managers and
 * master data, has RegisterActions hook up action sets and clips, and goes on to battles, steps
 * and tables. Most of what it hands over is a lambda that looks up its manager's Instance when it
 * is called, so registering doesn't need those managers to exist yet.
 */
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwTool;

namespace Qov;

/// <summary>What this layer gives to the ones below it, each thing at its numbered place.</summary>
public static class BattleLayer
{
    /// <summary>
    /// The place and the frame numbers are independent of each other: BulletManager stands at 48,
    /// but its Frame of 21 is just below the 22 of AttackCollisionManager at 26. The two camera
    /// managers share Frame 12 and FrameEnd 1, which works because their When tests ask for
    /// different camera modes and can't both be true. Check all the columns for such neighbours
    /// before giving a manager a new number.
    /// </summary>
    static readonly ManagerPlace[] managers =
    [
        new(6, PauseManager.CreateInstance, Frame: 2),
        new(16, CollisionManager.CreateInstance, Frame: 11),
        new(17, CameraManager.CreateInstance, Frame: 12, FrameEnd: 1,
            When: () => CameraManagerProxy.Mode == CameraManagerProxy.CameraMode.ActionBattle),
        new(18, dtbattle.CameraManager.CreateInstance, Frame: 12, FrameEnd: 1,
            When: () => CameraManagerProxy.Mode == CameraManagerProxy.CameraMode.DtBattle),
        new(20, VorlanQuestManager.CreateInstance, Frame: 14),
        new(21, VSBattleSceneManager.CreateInstance, Frame: 15),
        new(22, GameObjectManager.CreateInstance),
        new(23, GameObjectSpawnManager.CreateInstance, Frame: 16, FrameEnd: 3),
        new(24, TeamManager.CreateInstance, Frame: 17),
        new(25, GamePlayPadManager.CreateInstance, Frame: 18),
        new(26, AttackCollisionManager.CreateInstance, Frame: 22, FrameEnd: 6, FixedStep: 1),
        new(29, FrameEventManager.CreateInstance, Frame: 36, FrameEnd: 5),
        new(30, BattleManager.CreateInstance, Frame: 23),
        new(33, AI.AIDataManager.CreateInstance),
        new(35, VSBattleManager.CreateInstance, Frame: 24),
        new(36, VorlanQuestSceneManager.CreateInstance),
        new(40, AI.QovAIBlackboard.CreateInstance),
        new(47, StatueActionResourceManager.CreateInstance),
        new(48, BulletManager.CreateInstance, Frame: 21),
        new(56, EventDataManager.CreateInstance),
        new(62, BattleColorCorrectionCurveManager.CreateInstance, Frame: 37),
        new(63, MapGimmickObjectManager.CreateInstance),
        new(64, VorlanDungeonManager.CreateInstance),
        new(65, dtbattle.BattleProxy.CreateInstance, Frame: 19),
        new(66, dtbattle.CharacterProxyManager.CreateInstance, Frame: 20, FrameEnd: 4),
        new(67, dtbattle.BattleUIManager.CreateInstance),
    ];

    public static void Register()
    {
        // Must stay first, so that the layer below is registered before this one adds to it.
        CoreLayer.Register();
        ManagerRegister.Add(managers);
        dtbattle.MasterData.Register();
        RegisterActions();
        // A factory is stored for each battle type, not an object, so each call makes a fresh
        // group.
        AffectGroup.OfPanels[BattleType.Battle] = static () => new AffectStatus();
        AffectGroup.OfPanels[BattleType.DTBattle] = static () => new dtbattle.CharacterAffectGroup();
        AI.AIDataManager.Register();
        // Figures is read when a presentation is made, not now, so it may be assigned after this
        // line. If it is null, or its factory returns null, the panel figures of the battle's UI
        // stand in.
        dtbattle.BattleProxy.CreatePresentation = static data =>
            new dtbattle.BattlePresentation(dtbattle.BattlePresentation.Figures?.Invoke(data)
                ?? new dtbattle.PanelFigures(dtbattle.BattleUIManager.Instance.HostComponent));
        dtbattle.BattlePresentation.Figures = dtbattle.BattleFigures.Create;
        dtbattle.BattleProxy.Stage = new dtbattle.BattleFigures();
        // One object for each battle type is made here and serves every battle of that type, so
        // state left in it would carry over from one to the next.
        RunningBattle.Register(BattleType.Battle, new ActionBattle());
        RunningBattle.Register(BattleType.DTBattle, new dtbattle.TurnBattle());
        // Gives null unless the running battle is by hand, so the drops of BattleManager aren't
        // offered for another kind.
        UIUtil.BattleDrops.Add(static () => RunningBattle.Current.IsByHand ? BattleManager.Instance.getDropItemInfo : null);
        // Null when the turn battle has no manager; otherwise each drop is copied into a new
        // DropInfo, so changing the list that comes out doesn't touch the blackboard.
        UIUtil.BattleDrops.Add(static () =>
            dtbattle.BattleProxy.BattleManager?.Blackboard.DropItemList.ConvertAll(static drop =>
            new DropInfo { dataType = drop.dataType, dataId = drop.dataId, count = drop.count }));
        // The steps aren't written in the order of their numbers. By number the turn battle (103)
        // comes first, then quest choice (104), action battle (105), PvP (106) and versus battle
        // (107). Look through all the calls, also those further down, before choosing a number for
        // a new step.
        ReturnToTitle.Steps.Add(105, "action battle", static () => VorlanQuestManager.Instance.BreakOff());
        ReturnToTitle.Steps.Add(107, "versus battle", static () => VSBattleSceneManager.Instance.BreakOff());
        ReturnToTitle.Steps.Add(103, "turn battle", dtbattle.BattleProxy.BreakOff);
        ReturnToTitle.Steps.Add(104, "quest choice", static () => VorlanQuestSceneManager.Instance.Clear());
        CommonUIManager.Timelines = static parent => parent.Add<TimelineFrameEventController>();
        // Gives null when no effect is current, so whoever asks must be ready for that; the chosen
        // card below does the same.
        UIUtil.CurrentAreaEffect = static () => VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo;
        UIUtil.ChosenCardEffect = static () => VorlanQuestSceneManager.Instance.GetSelectTarotInfo()?.abilityInfo;
        ReturnToTitle.Steps.Add(412, "tower tags", static () => VorlanDungeonManager.Instance.AddTags());
        // Numbered 411, one below the tower tags of the line above, although it is added after
        // them.
        ReturnToTitle.Steps.Add(411, "quest tags", static () => VorlanQuestSceneManager.Instance.AddTags());
        ReturnToTitle.Steps.Add(106, "PvP", static () => VSBattleManager.Instance.Clear());
        // Each table is named by its type and asset path and comes with a Use method that receives
        // it. A table left out here would never reach its Use by this way, and code that reads it
        // would find it unset.
        MasterTables.Add<AssistAbilityConditionTableData>(ResourceConst.AssistAbilityConditionTableAssetPath,
            AssistAbilityConditionTableData.Use);
        MasterTables.Add<SkillDataTable>(ResourceConst.SkillDataTableAssetPath, SkillDataTable.Use);
        MasterTables.Add<StateAbnormalityTable>(ResourceConst.StateAbnormalityTableAssetPath, StateAbnormalityTable.Use);
        MasterTables.Add<CharacteristicSkillParameter>(ResourceConst.CharacteristicSkillParameterAssetPath,
            CharacteristicSkillParameter.Use);
        MasterTables.Add<ModelTable>(ResourceConst.ModelTableAssetPath, ModelTable.Use);
        MasterTables.Add<MapGimmickPatternTable>(ResourceConst.MapGimmickPatternTableAssetPath, MapGimmickPatternTable.Use);
        MasterTables.Add<KivakiModeSetting>(ResourceConst.KivakiModeSettingAssetPath, KivakiModeSetting.Use);
        MasterTables.Add<SkillCreateCharacterTable>(ResourceConst.SkillCreateCharacterTableAssetPath, SkillCreateCharacterTable.Use);
        MasterTables.Add<BattleDamageParam>(ResourceConst.BattleDamageParameterAssetPath, BattleDamageParam.Use);
        MasterTables.Add<PvPStatueStatusParameter>(ResourceConst.PvPStatueStatusParameterAssetPath, PvPStatueStatusParameter.Use);
        MasterTables.Add<BattlePvpComboParam>(ResourceConst.BattleComboParameterAssetPath, BattlePvpComboParam.Use);
        MasterTables.Add<StatueAffinityTable>(ResourceConst.StatueAffinityTableAssetPath, StatueAffinityTable.Use);
        // Three tables share the type ReactionTable, so the type alone can't tell them apart. Each
        // lambda adds the kind under which its table is to be kept; with a wrong pairing of path
        // and kind, small figures would react by the values of others.
        MasterTables.Add<ReactionTable>(ResourceConst.ReactionTableAssetPathNormal, static table =>
            ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_NORMAL, table));
        MasterTables.Add<ReactionTable>(ResourceConst.ReactionTableAssetPathMini, static table =>
            ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_MINI, table));
        MasterTables.Add<ReactionTable>(ResourceConst.ReactionTableAssetPathMiniNoBlow, static table =>
            ReactionTable.Use(DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW, table));
        MasterTables.Add<BulletParameter>(ResourceConst.BulletParameterAssetPath, BulletParameter.Use);
        MasterTables.Add<ActionBranchDataTable>(ResourceConst.ActionBranchDataTableAssetPath, ActionBranchDataTable.Use);
        MasterTables.Add<PresetTeamTable>(ResourceConst.PresetTeamTableAssetPath, PresetTeamTable.Use);
        MasterTables.Add<MindLinkTable>(ResourceConst.MindLinkTableAssetPath, MindLinkTable.Use);
        MasterTables.Add<TeamRankTable>(ResourceConst.TeamRankTableAssetPath, TeamRankTable.Use);
        // Asked anew at each call, so effects follow the menu pause as it stands at that moment.
        EffectManager.IsMenuPause = static () => PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleMenuPause);
        // Pairs with the release at Arrive + 1. Both must name LoadPause, or the pause set at the
        // beginning of a screen change would not be lifted by its end.
        ScreenChange.Steps.Add(ScreenChange.Begin + 1, "pause",
            static () => PauseManager.Instance.RegistPauseType(PauseManager.PauseType.LoadPause));
        ScreenChange.Steps.Add(ScreenChange.Arrive + 1, "pause",
            static () => PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.LoadPause));
        // Placed relative to ClearLibraries, so these steps move along if that number changes.
        // Without a current camera manager the reset is skipped.
        ScreenChange.Steps.Add(ScreenChange.ClearLibraries + 1, "cameras", static () => CameraManagerProxy.CurrentManager?.ResetParam());
        ScreenChange.Steps.Add(ScreenChange.ClearLibraries + 2, "collisions",
            static () => CollisionManager.Instance.ClearCollisionObjAll());
    }

    /// <summary>What figures do: everybody's is there from the title on, a statue's own comes and goes with it.</summary>
    static void RegisterActions()
    {
        ActionSetSet.Register();
        AnimationClipSet.Register();
        AuthoredFile.Register<FrameEventAssetData>();
        AuthoredFile.Register<ScriptCameraParamSetAsset>();
        AuthoredFile.Register<ScriptCameraParamNodeAsset>();
        // Numbered 41, so by number it follows the action sets at 40, although it is added before
        // them.
        MasterTables.Steps.Add(41, "camera shots", ScriptCamera.ResourceSet);
        MasterTables.Steps.Add(40, "action sets", static () =>
        {
            // Fetched inside the step, because the instance is needed only when the step runs.
            // Common action sets are registered apart for each battle type, while the common clips
            // go in once, with no type.
            var actions = StatueActionResourceManager.Instance;
            actions.RegistCommonActionSetData(ResourceConst.CommonActionSetBundleLabel, BattleType.Battle);
            actions.RegistCommonActionSetData(ResourceConst.CommonActionSetForDTBattleBundleLabel, BattleType.DTBattle);
            actions.RegistCommonAnimationClip(ResourceConst.CommonAnimationBundleLabel);
            FrameEventManager.Instance.RegistFrameEventData(ResourceConst.TimelineFrameEventBundleLabel);
        });
        // The first callback registers under a label and the second takes the same label out
        // again. The two must mirror each other, or the data of a statue that is gone would stay
        // registered; the same goes for the clips and frame events below.
        StatueArchives.SetUser(StatueArchiveKind.ActionSet,
            static label => StatueActionResourceManager.Instance.RegistStatueActionSetData(label),
            static label => StatueActionResourceManager.Instance.UnRegistStatueActionSetData(label));
        StatueArchives.SetUser(StatueArchiveKind.Animation,
            static label => StatueActionResourceManager.Instance.RegistStatueAnimationClip(label),
            static label => StatueActionResourceManager.Instance.UnRegistStatueAnimationData(label));
        // Frame events go to FrameEventManager rather than to the resource manager, by the same
        // call that loads the common ones above.
        StatueArchives.SetUser(StatueArchiveKind.FrameEvent, static label => FrameEventManager.Instance.RegistFrameEventData(label),
            static label => FrameEventManager.Instance.UnRegistFrameEventData(label));
    }
}
