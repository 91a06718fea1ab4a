/*
 * Fills the hooks that the layers below leave open, so that they can use the managers of both
 * battles without knowing them. Register lets CoreLayer register first, adds the managers, tables,
 * title steps and screen steps, and leaves the clips and action sets of figures to
 * RegisterActions. Hardly any of this work is done at once: the lambdas ask for a manager's
 * Instance only when their step or hook runs.
 */
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwTool;

namespace Qov;

/// <summary>What both battles share gives this to the layers below, each thing at its numbered place.</summary>
public static class FightLayer
{
    /// <summary>
    /// The first number is the manager's place among all managers; Frame and FrameEnd are given
    /// only for some of them.
    /// </summary>
    static readonly ManagerPlace[] managers =
    [
        new(6, PauseManager.CreateInstance, Frame: 2),
        new(29, FrameEventManager.CreateInstance, Frame: 36, FrameEnd: 5),
        new(35, VSBattleManager.CreateInstance, Frame: 24),
        new(36, VorlanQuestSceneManager.CreateInstance),
        new(47, StatueActionResourceManager.CreateInstance),
        new(56, EventDataManager.CreateInstance),
        new(62, BattleColorCorrectionCurveManager.CreateInstance, Frame: 37),
        new(64, VorlanDungeonManager.CreateInstance),
    ];

    public static void Register()
    {
        CoreLayer.Register();
        ManagerRegister.Add(managers);
        MasterTables.Add(FightTables.AddTo);
        RegisterActions();
        ReturnToTitle.Steps.Add(104, "quest choice", static () => VorlanQuestSceneManager.Instance.Clear());
        CommonUIManager.Timelines = static parent => parent.Add<TimelineFrameEventController>();
        // Gives null where no such quest effect is there, so whoever asks must expect none.
        UIUtil.CurrentAreaEffect = static () => VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo;
        UIUtil.ChosenCardEffect = static () => VorlanQuestSceneManager.Instance.GetSelectTarotInfo()?.abilityInfo;
        ReturnToTitle.Steps.Add(412, "tower tags", static () => VorlanDungeonManager.Instance.AddTags());
        ReturnToTitle.Steps.Add(411, "quest tags", static () => VorlanQuestSceneManager.Instance.AddTags());
        ReturnToTitle.Steps.Add(106, "PvP", static () => VSBattleManager.Instance.Clear());
        // The same pause type that FrameEventManager.Each asks for, so effects and frame events
        // agree on when the menu holds them.
        EffectManager.IsMenuPause = static () => PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleMenuPause);
        // Begin sets LoadPause and Arrive releases it. Both must name the same type, or the pause
        // would outlast the change of screen.
        ScreenChange.Steps.Add(ScreenChange.Begin + 1, "pause",
            static () => PauseManager.Instance.RegistPauseType(PauseManager.PauseType.LoadPause));
        ScreenChange.Steps.Add(ScreenChange.Arrive + 1, "pause",
            static () => PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.LoadPause));
        ScreenChange.Steps.Add(ScreenChange.ClearLibraries + 1, "cameras", static () => CameraManagerProxy.CurrentManager?.ResetParam());
    }

    /// <summary>What figures do: everybody's is there from the title on, a statue's own comes and goes with it.</summary>
    static void RegisterActions()
    {
        ActionSetSet.Register();
        AnimationClipSet.Register();
        AuthoredFile.Register<FrameEventAssetData>();
        AuthoredFile.Register<ScriptCameraParamSetAsset>();
        AuthoredFile.Register<ScriptCameraParamNodeAsset>();
        MasterTables.Steps.Add(41, "camera shots", ScriptCamera.ResourceSet);
        // Holds 40 against the 41 of the camera shots, though it is added after them: the number
        // says the place, not the line.
        MasterTables.Steps.Add(40, "action sets", static () =>
        {
            // Common action sets are taken in once for each battle type, while the common clips
            // and timeline events are registered without one.
            var actions = StatueActionResourceManager.Instance;
            actions.RegistCommonActionSetData(ResourceConst.CommonActionSetBundleLabel, BattleType.Battle);
            actions.RegistCommonActionSetData(ResourceConst.CommonActionSetForDTBattleBundleLabel, BattleType.DTBattle);
            actions.RegistCommonAnimationClip(ResourceConst.CommonAnimationBundleLabel);
            FrameEventManager.Instance.RegistFrameEventData(ResourceConst.TimelineFrameEventBundleLabel);
        });
        // For each kind of archive the first function takes in what a label holds and the second
        // takes out the same. A new kind needs both, or a statue's data would stay after it has
        // gone.
        StatueArchives.SetUser(StatueArchiveKind.ActionSet,
            static label => StatueActionResourceManager.Instance.RegistStatueActionSetData(label),
            static label => StatueActionResourceManager.Instance.UnRegistStatueActionSetData(label));
        StatueArchives.SetUser(StatueArchiveKind.Animation,
            static label => StatueActionResourceManager.Instance.RegistStatueAnimationClip(label),
            static label => StatueActionResourceManager.Instance.UnRegistStatueAnimationData(label));
        StatueArchives.SetUser(StatueArchiveKind.Effect, static label => EffectManager.Instance.CreateEffectPoolFromAssetBundle(label),
            static label => EffectManager.Instance.RemoveEffectPoolFromAssetBundle(label));
        // Taking out asks the archive for its asset paths again and removes just those, so the
        // label must still list them at that time.
        StatueArchives.SetUser(StatueArchiveKind.FrameEvent, static label => FrameEventManager.Instance.RegistFrameEventData(label),
            static label => FrameEventManager.Instance.UnRegistFrameEventData(label));
    }
}
