using System.Collections;
using System.Globalization;
using System.Numerics;
using GwSystem.GwUI;
using Qov.AI;
using Viewer;

namespace Qov;

/// <summary>The bench's buttons: one for each action set, slow motion, step by step, the same again and again.</summary>
public partial class BattleBenchUIController : Component
{
    /// <summary>After it the light in which somebody steps into play has gone out.</summary>
    const float SecondsToCome = 1;

    /// <summary>
    /// PlaceOf puts the first foe at Gap - 1.2 on the same axis, so a fighter set back here has Gap
    /// metres to him: 0.9 - (-1.2) = 2.1.
    /// </summary>
    static readonly Vector3 place = new(0, 0, -1.2f);

    /// <summary>The last one stands still until a frame is asked for.</summary>
    static readonly float[] speeds = [1, 0.25f, 0];

    [Authored] BaseScrollRectController scrollRectController;
    [Authored] BaseToggleGroup speedChoice;
    [Authored] BaseImgButtonCallbackEvent stepButton, friendButton, enemyButton, awayButton, sceneButton;
    [Authored] Toggle againSwitch, turnSwitch;
    [Authored] BaseTextBox stateText, keysText;
    [Authored] SceneObject cameraPoint, tools;
    [Authored] BattleSimulatorController simulator;
    [Authored] BattleSceneModeChanger modeChanger;

    /// <summary>
    /// Null when filmed, which also makes OnFrame stop before it writes any text.
    /// </summary>
    readonly KeyWatch? keys = BattleBench.Current.IsFilmed ? null : new();
    readonly List<CharacterObject> foes = [];
    readonly int[] cast = [.. BenchSet.Statues];
    CharacterObject? fighter;
    BenchFight? fight;

    /// <summary>Stands in for the fighter while the sets of turns are tried.</summary>
    BenchTurns? turns;

    BenchSet[] sets = [];
    BenchSet? chosen;
    int next;
    bool wasInScene, isBegun;
    /// <summary>
    /// With stopsAt at infinity, played never reaches it, so nothing freezes unless a moment was
    /// given.
    /// </summary>
    float speed = 1, played, stopsAt = float.PositiveInfinity;
    int steps;

    protected override void OnFirstFrame()
    {
        Idle.Watch("the moment for the picture", () => speed > 0 && BattleBench.Current.Moment is { } moment ? [moment] : []);
        // Only exactly five numbers move the camera: "0 1.4 -7 2 0" gives the place (0, 1.4, -7),
        // pitch 2 and turn 0. With any other count it stays where it was authored.
        if (BattleBench.Current.Eye?.Split(' ').Select(Number).ToArray() is [var x, var y, var z, var pitch, var turn])
        {
            cameraPoint.Position = new Vector3(x, y, z);
            cameraPoint.LocalAngles = new Vector3(pitch, turn, 0);
        }
        tools.Active = !BattleBench.Current.IsFilmed;
        Start(Open());
    }

    /// <summary>A moment of "FIGHT" is one of a fight that nobody plays.</summary>
    static bool FightsAlone => BattleBench.Current.Seconds is not null
        || BattleBench.Current.Moment?.StartsWith("FIGHT", StringComparison.Ordinal) == true;

    /// <summary>One of "COMBO" is of blow after blow on somebody who stands there.</summary>
    static bool StrikesOn => BattleBench.Current.Moment?.StartsWith("COMBO", StringComparison.Ordinal) == true;

    /// <summary>
    /// The invariant culture reads "0.3" the same on a machine whose decimal sign is a comma.
    /// </summary>
    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The first stands within reach, the others behind him, left and right.</summary>
    static Vector3 PlaceOf(int foe) => new((foe + 1) / 2 * (foe % 2 == 0 ? 1.6f : -1.6f), 0,
        foe == 0 ? BattleBench.Current.Gap - 1.2f : BattleBench.Current.Gap + 1.9f);

    IEnumerator Open()
    {
        var bench = BattleBench.Current;
        simulator.mapName = bench.MapName;
        simulator.mapTime = bench.MapTime;
        yield return DeveloperStage.LoadCommon();
        yield return simulator.StartSimulate(BattleManager.BattleMode.Vorlan);
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        yield return null; // the display comes with it
        CommonUIManager.Instance.PushEvent(UIEventType.BattleUIOFF); // until they fight
        // The fighter is made before the foes because each of them takes him as its target on
        // being made.
        yield return simulator.CreateCharacter(BattleBench.SettingsOf(bench.Statue), AiOf("auto"), isMyTeam: true, made => fighter = made);
        foreach (var (statue, mind) in bench.AllFoes)
            yield return AddFoe(statue, mind);
        // He can get his own target only now that the first foe exists.
        fighter?.ForceChangeTargetObject(foes.FirstOrDefault());
        if (fighter is null || foes.Count == 0)
            yield break;
        fight = new(foes);
        tools.Active = bench is { Seconds: null, IsFilmed: false };
        fighter.CameraShakePermission = true;
        InitTools(fighter);
        // "ATTACK 0.3" splits into the set "ATTACK" and the second "0.3"; a moment that isn't two
        // words is passed over.
        if (bench.Moment?.Split(' ') is not [var set, var seconds])
            yield break;
        yield return Wait.Seconds(SecondsToCome);
        stopsAt = Number(seconds);
        // "FIGHT" and "COMBO" name no set to play, so only the clock that leads to stopsAt is
        // started.
        if (FightsAlone || StrikesOn)
            isBegun = true;
        else
            Play(new(set, 0));
    }

    static int AiOf(string mind) => AIDataManager.Instance.GetAiId(mind);

    /// <summary>He stands there until somebody fights.</summary>
    Routine AddFoe(int statue, string mind) => simulator.CreateCharacter(BattleBench.SettingsOf(statue), AiOf(mind), isMyTeam: false, foe =>
    {
        // Whoever is added during a fight thinks at once; before it, or while fight is still null,
        // he doesn't.
        foe.RunAI(fight is { IsOn: true });
        // Must come before Add, as the count is his index. With a gap of 2.1, index 0 stands at x
        // 0, z 0.9; index 1 at x -1.6, z 4; index 2 at x 1.6, z 4; index 3 at x -3.2, z 4.
        foe.Position = PlaceOf(foes.Count);
        foe.ForceChangeTargetObject(fighter);
        foes.Add(foe);
    });

    void InitTools(CharacterObject fighter)
    {
        // Both handlers read the sets field when called, so ListSets can swap the array without
        // setting them again.
        scrollRectController.loadThumnail = (cell, index) => cell.GetBelow<BaseTextBox>()?.SetText($"{sets[index]}");
        scrollRectController.onClickThumnail = (_, index) => Play(sets[index]);
        ListSets(fighter, isTurn: false);
        turnSwitch.Changed += isTurn => Start(Change(fighter, isTurn));
        for (int i = 0; i < speeds.Length; i++)
        {
            // Read outside the handler, because all handlers share the one i, which is past the
            // end of speeds once the loop is over.
            float chosen = speeds[i];
            // A toggle going off leaves the speed alone, so it doesn't matter whether the old one
            // goes off before or after the new one comes on.
            speedChoice.AddListener(i, on => speed = on ? chosen : speed);
        }
        this.On(stepButton, () => steps++);
        this.On(friendButton, () => simulator.CreateCharacter(BattleBench.SettingsOf(Next()), AiOf("auto"), isMyTeam: true));
        this.On(enemyButton, () => AddFoe(Next(), "guard"));
        this.On(awayButton, SendAway);
        this.On(sceneButton, modeChanger.ChangeMode);
    }

    /// <summary>Those of the action battle, or what the same figure does where turns are taken.</summary>
    void ListSets(CharacterObject fighter, bool isTurn)
    {
        StatueActionResourceManager.Instance.SetResourceLoadMode(isTurn ? BattleType.DTBattle : BattleType.Battle);
        sets = [.. isTurn ? BenchTurns.Commands : [], .. BenchSet.Of(fighter.CharacterId)];
        scrollRectController.Init(sets.Length);
    }

    IEnumerator Change(CharacterObject fighter, bool isTurn)
    {
        chosen = null;
        ListSets(fighter, isTurn);
        fighter.SetVisibility(!isTurn);
        turns?.Leave();
        turns = isTurn ? new BenchTurns(BattleBench.Current.Statue, place) : null;
        yield return turns?.Come();
    }

    /// <summary>The set has ended: in the action battle it stands ready, in the other one it waits for its next command.</summary>
    bool IsResting(QovCharacterActionController controller) => turns is null
        ? controller.machine.StateSeconds > 0.6f && controller.CurrentActionId == GameConst.BattleIdleActionName
        : turns is { Machine.StateSeconds: > 0.6f, Animator.Current.clip.Loops: true };

    /// <summary>Another statue each time.</summary>
    int Next() => cast[++next % cast.Length];

    /// <summary>Whoever came last, but for the first one.</summary>
    void SendAway()
    {
        // The pattern needs at least two foes, so the first, whose HP the state line shows, stays.
        if (foes is not [_, .., var last] || TeamManager.Instance.GetTeam(TeamManager.TeamType.EnemyTeam) is not { } team)
            return;
        foes.Remove(last);
        BattleSimulatorController.DeleteCharacter(last, team);
    }

    /// <summary>
    /// Zeroing played also lets a frozen moment run up to stopsAt again, once a speed is chosen.
    /// </summary>
    void Play(BenchSet set)
    {
        chosen = set;
        played = 0;
        isBegun = true;
        if (turns is null)
            fighter?.ActionController?.ChangeActionSetDirect(HashString.Create(set.Name), set.Entry, ActionSetPriority.Event);
        else
            turns.Play(set);
    }

    protected override void OnFrame()
    {
        // Steps are read before they are counted down, so each click gives one frame at full speed
        // even when the speed is 0.
        Clock.Scale = steps > 0 ? 1 : speed;
        steps = Math.Max(0, steps - 1);
        keys?.ShowsBoxes = fight is not { IsOn: true };
        keys?.Update();
        fight?.Update(FightsAlone);
        HideDisplayAfterScene();
        if (fight is { IsOn: true })
            cameraPoint.Active = tools.Active = false;
        if (fighter?.ActionController is not { } controller)
            return;
        // Set anew each frame, so that the attack button counts as pushed all along.
        if (StrikesOn)
            fighter.Pad!.PushAttack = fighter.Pad.HoldAttack = true;
        if (BattleBench.Current.Guard is { } status)
            foes.FirstOrDefault()?.Get<AttackReceiver>()?.ReceiveStatus = status;
        // The fighter goes back to his place before the set starts again, or one that carries him
        // forward would take him further each time.
        if (againSwitch.IsOn && chosen is not null && IsResting(controller))
        {
            fighter.Position = place;
            fighter.Rotation = Quaternion.Identity;
            turns?.GoBack();
            Play(chosen);
        }
        if (isBegun)
            BattleBench.Played = played += Clock.Delta;
        // Frames seldom hit the moment exactly: with 0.04 s frames and 0.3 asked, 0.28 runs on and
        // 0.32 stops. The new speed reaches the clock on the next frame, and choosing another
        // speed is undone here until Play zeroes played.
        if (played >= stopsAt)
            speed = 0;
        StandUp(fighter);
        foreach (var foe in foes)
            StandUp(foe);
        if (keys is null)
            return;
        keysText.SetText(keys.Text);
        var machine = turns?.Machine ?? controller.machine;
        var clip = (turns?.Animator ?? controller.animatorController).Current;
        int? hp = foes.FirstOrDefault()?.Status?.GetHp();
        stateText.SetText($"{machine.Template} / {machine.ActiveState}   {clip?.clipName} {clip?.playedSec:0.00}   {hp} HP");
    }

    /// <summary>A special skill's scene gives it back, and the tools stand there.</summary>
    void HideDisplayAfterScene()
    {
        // Compared with the last frame's value, so the display is hidden once, on the frame where
        // the scene ends, and not at all during a fight.
        bool isInScene = PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleSpecialSkillPause);
        if (wasInScene && !isInScene && fight is not { IsOn: true })
            CommonUIManager.Instance.PushEvent(UIEventType.BattleUIOFF);
        wasInScene = isInScene;
    }

    /// <summary>Who lies there is wanted again.</summary>
    static void StandUp(CharacterObject? fallen)
    {
        if (fallen?.Status is not CharacterStatus status || !status.IsKnockOut())
            return;
        // HP is filled before he gets up; if he still counted as knocked out, the next frame would
        // start the set over.
        status.InitializeHp(status.GetHpMax());
        fallen.ActionController?.ChangeActionSetDirect(GameConst.BattleGetUpActionName, 0, ActionSetPriority.Event);
    }

    protected override void OnDestroyed()
    {
        keys?.Dispose();
        turns?.Leave();
        StatueActionResourceManager.Instance?.SetResourceLoadMode(BattleType.Battle);
        CameraManager.Instance?.Close();
        TeamManager.Instance?.Clear();
        // The time scale is shared, so slow motion or a standstill would otherwise outlive the
        // bench.
        Clock.Scale = 1;
    }
}
