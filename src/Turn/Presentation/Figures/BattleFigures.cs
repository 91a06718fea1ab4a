/*
 * Puts a turn battle's figures on its field and stands between the battle, which asks through
 * IBattlePresentation, and the display, which asks through IBattleField. Create makes it and hands
 * it to the UI, LoadFigures brings the figures of an area, and Dispose clears up when the battle
 * ends. What is asked in between goes mostly to CharacterProxyManager; the methods here that look
 * up a figure by its handle pass over one that has none. Figures and cameras live in those shared
 * managers, while the object itself remembers only whether the map is shown.
 */
using System.Collections;
using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

/// <summary>A battle's field with statues on it: brings them, passes on what the battle asks, tells the display where they are.</summary>
public sealed class BattleFigures : IBattlePresentation, IBattleField
{
    /// <summary>
    /// Middle and OverHead are heights above a figure's place, OverHead on top of its own height:
    /// one 1.7 high is marked at 1.82. Reach is a distance in the picture that Pick must stay
    /// below: of figures 40 and 70 away it takes the one at 40, one at exactly 90 is out, and with
    /// nobody near it gives a default handle.
    /// </summary>
    const float Middle = 1, OverHead = 0.12f, Reach = 90;

    static CharacterProxyManager Proxies => CharacterProxyManager.Instance;
    static CameraManager Cameras => CameraManager.Instance;

    /// <summary>None for a stage whose maps aren't there: it is fought by panels alone.</summary>
    public static IBattlePresentation? Create(BattleSceneBaseControllerData data)
    {
        // The maps of area 0 decide for the whole battle; on null the UI's Field stays as it was.
        if (data.GetSceneNameList(0).Count == 0)
            return null;
        var figures = new BattleFigures();
        BattleUIManager.Instance.Field = figures;
        return figures;
    }

    // They come and go

    public IEnumerator LoadFigures(BattleManager battle, bool isFirst)
    {
        // Pivots have two digits and count from 1, so 0 or less takes child "01" and 3 takes "03".
        int mapPoint = Math.Max(1, battle.CurrentArea.mapPoint);
        StatueActionResourceManager.Instance.SetResourceLoadMode(BattleType.DTBattle);
        List<TeamCharacterInfo> members = [.. battle.teamManager.Members(TeamType.Enemy)];
        var voices = TeamManager.CreateStatueCueSheetKeyList(TeamType.Enemy, members);
        // Enemies are gathered on each call, the player's team with its helpers only on the first,
        // so later areas leave that team out of the load.
        if (isFirst)
        {
            List<TeamCharacterInfo> own = [.. battle.teamManager.Members(TeamType.Player, includeAssist: true)];
            members.AddRange(own);
            voices.AddRange(TeamManager.CreateStatueCueSheetKeyList(TeamType.Player, own));
        }
        // Situations come from both teams on every call, even when statueInfoList holds the
        // enemies alone. Without PosPivot or its numbered child the pivot is the origin.
        var command = new CharacterLoadCommand
        {
            personalSituationIdList = [.. StatueFiles.Of(
                battle.teamManager.Members(includeAssist: true).Select(static member => member.statueInfo))],
            statueInfoList = members,
            cueSheetKeyList = voices,
            pivotPos = Scenes.FindObject("PosPivot")?.Find($"{mapPoint:00}")?.Position ?? default,
        };
        // Creating and setting up take the same command and need what the load has brought, so the
        // rest waits for it.
        yield return Proxies.Handle(CharacterProxyEventType.ReplaceLoadCharaResource, command);
        Proxies.Handle(CharacterProxyEventType.CreateCharacter, command);
        Proxies.Handle(CharacterProxyEventType.SetupCharacter, command);
        if (battle.BattleMode == BattleMode.PVP)
            foreach (var rival in battle.teamManager.Members(TeamType.Enemy))
                foreach (var handle in (ReadOnlySpan<ObjectHandle>)[rival.handle, rival.subHandle])
                    Proxies.GetCharacterProxy(handle)?.GetCharacterObject()?.Weather();
        var called = Proxies.PrepareCalled(battle).Select(static body => FigureOf(body.Name, body));
        // A list, because it is spread twice below; called is spread once and can stay lazy.
        var figures = Proxies.Proxies.Select(static proxy => FigureOf(proxy.CharacterId, proxy.GetCharacterObject()?.Object)).ToList();
        StatueActionResourceManager.Instance.Prepare([.. figures, .. figures, .. called]); // each has a double
        foreach (var proxy in Proxies.Proxies)
            proxy.Expect(battle);
        ReadyFight.Prepare(typeof(TurnLayer).Assembly);
        ReadyFight.Compare<BulletObject>();
        ReadyFight.Compare<Shape>();
        BattleUIManager.Instance.battleUIManager?.order.Expect(members.Select(static member => member.statueInfo.statueId));
        Cameras.Open();
    }

    /// <summary>
    /// A missing body gives a null model and keeps its entry. The animation type is the one with
    /// which CharacterActionController looks up clips.
    /// </summary>
    static (string, CommonAnimationType, FigureModel?) FigureOf(string id, SceneObject? body) =>
        (id, CommonAnimationType.CB_TYPE_MEDIUM, body?.GetBelow<Figure>()?.Model);

    /// <summary>The battle is over.</summary>
    public void Dispose()
    {
        Proxies.Clean();
        ReadyFight.Clear();
        Cameras.Close();
        StatueActionResourceManager.Instance?.SetResourceLoadMode(BattleType.Battle); // the town and battles by hand act by theirs
    }

    // What the battle asks

    public void PushEvent(CharacterProxyEventType type, EventMessageData data) => Proxies.Handle(type, data);

    public void PushEvent(CharacterProxyEventType type, CustomEventMessageData command) => Proxies.PushEvent(type, command);

    public bool IsWaitRetired => Proxies.IsRetireWait;
    public void AddRetireDirect(ObjectHandle handle) => Proxies.AddRetireDirect(handle);

    /// <summary>The whole team stands up again: nobody waits for anybody's fall any more.</summary>
    public void Resurrect(ObjectHandle handle)
    {
        Proxies.GetCharacterProxy(handle)?.OnResurection(effectDraw: true);
        Proxies.ClearRetireList();
    }

    public void SetForcusCamera() => Proxies.SetForcusCamera();
    public void PlayFinishDeaths() => Proxies.PlayFinishDeaths();
    public void EndColorCorrection() => BattleColorCorrectionCurveManager.Instance.SetColor(COLOR_CORRECTION_TYPE.OFF);
    public void BeginTimeSkipMode(ObjectHandle handle, bool loopStart) =>
        Proxies.GetCharacterProxy(handle)?.SetTimeSkipMode(on: true, loopStart, outPlay: true);
    public void EndTimeSkipMode(ObjectHandle handle, bool outPlay) =>
        Proxies.GetCharacterProxy(handle)?.SetTimeSkipMode(on: false, loopStart: false, outPlay);
    public void UpdateChargeCountEffect(ObjectHandle handle, int count, bool mask) =>
        Proxies.GetCharacterProxy(handle)?.UpdateChargeCountEffect(count, mask);
    public void RefreshAbnormality(ObjectHandle handle) =>
        Proxies.GetCharacterProxy(handle)?.OnBuffAbnormalityReflesh(outPlay: false, resume: true);
    public bool IsAbnormalityIdleAction(ObjectHandle handle) => Proxies.GetCharacterProxy(handle)?.IsAbnormalityIdleAction() == true;

    /// <summary>
    /// Ties a helper to its parent in both directions: through ChildHandle the parent's
    /// RequestedActionSetRunning waits for the helper and idling is handed on to it, through
    /// ParrentHandle the helper can leave when its skill is done. If either figure is missing
    /// nothing changes, so no half tie is left.
    /// </summary>
    public void StartAssistCharacter(ObjectHandle handle, ObjectHandle assist)
    {
        if (Proxies.GetCharacterProxy(handle) is not { } parent || Proxies.GetCharacterProxy(assist) is not { } helper)
            return;
        helper.SubAttribute = CharacterSubAttribute.Assist;
        helper.ParrentHandle = handle;
        parent.ChildHandle.Add(assist);
    }

    /// <summary>Blows have begun a reversal's stages as they were seen; what no blow has shown begins here.</summary>
    public void OnHitsShown(BattleManager battle, Character actor)
    {
        if ((actor.UniqueAttribute & DTTurnMainUniqueAttribute.Calmivor) != 0)
            TurnBack(battle);
        var reversal = battle.reversalManager;
        if (reversal.OverKillReservation)
            reversal.StartOverKill(hide: false);
        if (reversal.IsOverKillEnd())
            Proxies.FinishReversal();
    }

    /// <summary>A white moment, and everybody stands where the area began.</summary>
    static void TurnBack(BattleManager battle)
    {
        const float WhiteSec = 0.7f;
        TransitionUIController.ShowFadeScreen(TransitionUIController.FadeType.White);
        TransitionUIController.CloseFade(TransitionUIController.FadeType.White, WhiteSec);
        battle.SendEvent(BattleProxyEventType.Calmivorn);
        battle.SendEvent(BattleProxyEventType.CalmivornEnd);
        // Picks those whose figure has fallen though the battle doesn't count them as dead.
        // Revival comes first because RequestChangeActionSet turns down whatever is asked while
        // DieActionFlag is set, idling included.
        foreach (var proxy in Proxies.Proxies)
            if (proxy is { DieActionFlag: true, Fighter.IsDeadForActor: false })
            {
                proxy.OnResurection();
                proxy.OnActionIdle();
            }
    }

    public (Vector3 Position, Quaternion Rotation) GetPlace(int area, bool isEnemySide, int frontNum, int index, bool isStart)
    {
        // For instance, an enemy with index 1 and positionList [-100, 200, 100, 200] has x 100 and
        // z 200, so (1, 0, 2) in metres; the half turn of the enemy's side makes it (-1, 0, -2),
        // and the pivot is added to that. The pivot moves the place but doesn't turn it.
        string formation = BattleProxy.BattleManager?.sceneControllData.GetAreaInfo(area).formation ?? "";
        var (position, rotation) = AreaPositions.Front(formation, isEnemySide, frontNum, index, isStart);
        return (Proxies.PivotPosition + position, rotation);
    }

    public (Vector3 Position, Quaternion Rotation) GetPose(ObjectHandle handle) =>
        Proxies.GetObject(handle, ObjectType.Character) is { } model ? (model.Position, model.Rotation) : (default, Quaternion.Identity);

    // What the display asks

    public bool IsShown => true;

    public Vector2? GetPicturePoint(ObjectHandle handle, bool isOverHead = false)
    {
        // Null stands for whatever can't be pointed at: a missing or hidden figure, no camera, or
        // a point whose Z, its depth before the camera, isn't above zero.
        if (Proxies.GetCharacterProxy(handle) is not { visibleFlag: true } proxy || proxy.GetCharacterObject() is not { } model
            || Cameras.CameraObject?.Get<Camera>() is not { } camera)
            return null;
        float height = isOverHead ? proxy.Height + OverHead : Middle;
        return camera.ToPicture(model.Position + new Vector3(0, height, 0)) is { Z: > 0 } point ? new Vector2(point.X, point.Y) : null;
    }

    public bool HasPart(ObjectHandle handle) => Cameras.HasPart(handle);

    /// <summary>Whose body is nearest to the finger, if any is near.</summary>
    public ObjectHandle Pick(Vector2 picturePoint) =>
        Proxies.Proxies.Select(proxy => (proxy.Handle,
            distance: GetPicturePoint(proxy.Handle) is { } place ? Vector2.Distance(place, picturePoint) : float.MaxValue))
            .Where(static near => near.distance < Reach).OrderBy(static near => near.distance).FirstOrDefault().Handle;

    public IEnumerator? CameraSet(BattleCameraCommand command)
    {
        // Without a valid handle there is nobody to look at, so each mode falls back to the focus.
        // Otherwise the sub target is looked at, or the character itself if there is none.
        if (command.cameraMode == DTCameraMode.Focus || !command.handle.Valid)
            SetForcusCamera();
        else
            Cameras.Look(command.subTargetHandle.Valid ? [command.subTargetHandle] : [command.handle], [command.handle]);
        // The jump comes after the new view has been chosen above. The null result leaves the
        // caller nothing to wait for.
        if (command.interpolatoinMode == CameraInterpolationMode.None)
            Cameras.SetOverviewCameraPoseImmediately();
        return null;
    }

    /// <summary>Of what belongs to one place of the map only that of this area is there.</summary>
    public void UpdateSettings()
    {
        const string Set = "set";
        if (BattleProxy.BattleManager?.CurrentArea is not { } area
            || GameSceneManager.Instance.GetSceneRootGameObject(area.mapId + "_collider_dt", "MapRoot") is not { } root)
            return;
        // The prefix finds the parts that belong to places, the full name the one to keep: at
        // mapPoint 1 "set1" is on, "set2" and "set12" are off, and a child such as "floor" isn't
        // touched.
        foreach (var part in root.Children.Where(static part => part.Name.StartsWith(Set, StringComparison.Ordinal)))
            part.Active = part.Name == $"{Set}{area.mapPoint}";
    }

    /// <summary>The look of skipped time isn't in its picture.</summary>
    public void ShowSpSkillScene(bool show) => BattleProxy.BattleManager?.timeSkipManager.SetDraw(!show);

    bool isMapShown = true;

    /// <summary>Only what is seen: figures still stand on the floor.</summary>
    public void MapShow(bool show)
    {
        if (show == isMapShown)
            return;
        isMapShown = show;
        // Renderers are switched, not objects, so parts that UpdateSettings has put out stay out;
        // withHidden reaches those, too.
        foreach (string name in BattleProxy.BattleManager is { } battle
            ? battle.sceneControllData.GetSceneNameList(battle.battleSceneController.currentAreaIdx) : [])
            foreach (var root in Scenes.Find(name)?.Roots ?? [])
                foreach (var part in root.GetAll<Renderer>(withHidden: true))
                    part.Enabled = show;
    }

    public void ShowActionObject(bool show) => PauseManager.Instance.ActiveActionObjectRoot(show);
}
