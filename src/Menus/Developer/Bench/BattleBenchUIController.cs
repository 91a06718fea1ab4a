using System.Collections;
using System.Globalization;
using System.Numerics;
using GwSystem.GwUI;

namespace Qov;

/// <summary>The bench's buttons: one for each action set, slow motion, step by step, the same again and again.</summary>
public partial class BattleBenchUIController : Component
{
    /// <summary>The last one stands still until a frame is asked for.</summary>
    static readonly float[] speeds = [1, 0.25f, 0];

    [Authored] BaseScrollRectController scrollRectController;
    [Authored] BaseToggleGroup speedChoice;
    [Authored] BaseImgButtonCallbackEvent stepButton;
    [Authored] Toggle againSwitch;
    [Authored] BaseTextBox stateText, keysText;
    [Authored] SceneObject cameraPoint, tools;

    readonly KeyWatch? keys = BattleBench.Current.IsFilmed ? null : new();
    CharacterObject? fighter, other;
    BenchFight? fight;
    string[] sets = [];
    HashString chosen;
    float speed = 1, played, stopsAt = float.PositiveInfinity;
    int steps;

    protected override void OnFirstFrame()
    {
        Idle.Watch("the moment for the picture", () => speed > 0 && BattleBench.Current.Moment is { } moment ? [moment] : []);
        if (BattleBench.Current.Eye?.Split(' ').Select(Number).ToArray() is [var x, var y, var z, var pitch, var turn])
            (cameraPoint.Position, cameraPoint.LocalAngles) = (new Vector3(x, y, z), new Vector3(pitch, turn, 0));
        tools.Active = !BattleBench.Current.IsFilmed;
        Start(Open());
    }

    /// <summary>A moment of "FIGHT" is one of a fight that nobody plays.</summary>
    static bool FightsAlone => BattleBench.Current.Seconds is not null
        || BattleBench.Current.Moment?.StartsWith("FIGHT", StringComparison.Ordinal) == true;

    /// <summary>One of "COMBO" is of blow after blow on somebody who stands there.</summary>
    static bool StrikesOn => BattleBench.Current.Moment?.StartsWith("COMBO", StringComparison.Ordinal) == true;

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The first stands within reach, the others behind him, left and right.</summary>
    static Vector3 PlaceOf(int foe) => new((foe + 1) / 2 * (foe % 2 == 0 ? 1.6f : -1.6f), 0,
        foe == 0 ? BattleBench.Current.Gap - 1.2f : BattleBench.Current.Gap + 1.9f);

    IEnumerator Open()
    {
        var bench = BattleBench.Current;
        string map = bench.Map[..bench.Map.LastIndexOf('_')];
        Scenes.LoadNow(map + "_base");
        Scenes.LoadNow(bench.Map);
        yield return BattleBench.LoadCommon();
        yield return BattleBench.LoadStatue(bench.Statue);
        foreach (int statue in bench.AllFoes.Select(static foe => foe.Statue).Distinct())
            yield return BattleBench.LoadStatue(statue);
        BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
        fighter = BattleBench.CreateFighter(bench.Statue, new Vector3(0, 0, -1.2f), 0, CharacterSide.Player, "auto");
        var foes = bench.AllFoes.Select((foe, i) =>
            BattleBench.CreateFighter(foe.Statue, PlaceOf(i), 180, CharacterSide.Enemy, foe.Mind)).OfType<CharacterObject>().ToList();
        other = foes.FirstOrDefault();
        fighter?.ForceChangeTargetObject(other);
        other?.ForceChangeTargetObject(fighter);
        if (fighter is null || other is null)
            yield break;
        fight = new(fighter, foes);
        tools.Active = bench.Seconds is null;
        fighter.CameraShakePermission = true;

        sets = StatueActionResourceManager.Instance.GetActionSetNames(fighter.CharacterId);
        scrollRectController.loadThumnail = (cell, index) => cell.GetBelow<BaseTextBox>()?.SetText(sets[index]);
        scrollRectController.onClickThumnail = (_, index) => Play(HashString.Create(sets[index]));
        scrollRectController.Init(sets.Length);
        for (int i = 0; i < speeds.Length; i++)
        {
            float chosen = speeds[i];
            speedChoice.AddListener(i, on => speed = on ? chosen : speed);
        }
        this.On(stepButton, () => steps++);
        if (BattleBench.Current.Moment?.Split(' ') is not [var set, var seconds])
            yield break;
        stopsAt = Number(seconds);
        if (FightsAlone || StrikesOn)
            played = 0;
        else
            Play(HashString.Create(set));
    }

    void Play(HashString set)
    {
        (chosen, played) = (set, 0);
        fighter?.ActionController?.ChangeActionSetDirect(set, 0, ActionSetPriority.Event);
    }

    protected override void OnFrame()
    {
        Clock.Scale = steps > 0 ? 1 : speed;
        steps = Math.Max(0, steps - 1);
        keys?.ShowsBoxes = fight is not { IsOn: true };
        keys?.Update();
        fight?.Update(FightsAlone);
        if (fight is { IsOn: true })
            cameraPoint.Active = tools.Active = false;
        if (fighter?.ActionController is not { } controller)
            return;
        if (StrikesOn)
            fighter.Pad!.PushAttack = fighter.Pad.HoldAttack = true;
        if (BattleBench.Current.Guard is { } status)
            other!.Get<AttackReceiver>()!.ReceiveStatus = status;
        if (againSwitch.IsOn && chosen.Valid && controller.CurrentActionId == GameConst.BattleIdleActionName
            && controller.machine.StateSeconds > 0.6f)
        {
            (fighter.Position, fighter.Rotation) = (new Vector3(0, 0, -1.2f), Quaternion.Identity);
            Play(chosen);
        }
        BattleBench.Played = played += Clock.Delta;
        if (played >= stopsAt)
            speed = 0;
        StandUp(fighter);
        StandUp(other);
        if (keys is null)
            return;
        keysText.SetText(keys.Text);
        var (machine, clip) = (controller.machine, controller.animatorController.Current);
        stateText.SetText(
            $"{machine.Template} / {machine.ActiveState}   {clip?.clipName} {clip?.playedSec:0.00}   {other?.Status?.GetHp()} HP");
    }

    /// <summary>Who lies there is wanted again.</summary>
    static void StandUp(CharacterObject? fallen)
    {
        if (fallen?.Status is not CharacterStatus status || !status.IsKnockOut())
            return;
        status.InitializeHp(status.GetHpMax());
        fallen.ActionController?.ChangeActionSetDirect(GameConst.BattleGetUpActionName, 0, ActionSetPriority.Event);
    }

    protected override void OnDestroyed()
    {
        keys?.Dispose();
        CameraManager.Instance?.Close();
        TeamManager.Instance?.Clear();
        Clock.Scale = 1;
    }
}
