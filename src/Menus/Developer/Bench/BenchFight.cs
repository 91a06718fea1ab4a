using System.Numerics;

namespace Qov;

/// <summary>
/// Lets those on the bench fight: the player runs with the arrows or WASD, steps with the space bar, strikes with J, and has his skills
/// on K and L.
/// The others wake up at his first key.
/// </summary>
sealed class BenchFight(CharacterObject own, IReadOnlyList<CharacterObject> others)
{
    static readonly (Key key, Key same, Vector2 way)[] ways =
    [
        (Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0)),
    ];

    public bool IsOn { get; private set; }

    /// <param name="isAlone">Nobody plays: all fight by themselves.</param>
    public void Update(bool isAlone)
    {
        if (own.Pad is not { } pad)
            return;
        if (!isAlone)
        {
            pad.Clear();
            Play(pad);
        }
        if (!IsOn && (isAlone || pad.StickStrength > 0 || pad.PushAttack || pad.PushSkill1 || pad.PushSkill2))
            Begin(isAlone);
    }

    void Begin(bool isAlone)
    {
        IsOn = true;
        var cameras = CameraManager.Instance;
        cameras.Open();
        cameras.SetQovCameraTarget(own.Object);
        cameras.SetBattleCameraPosDefault();
        foreach (var other in others)
            other.RunAI(true);
        if (!isAlone)
            return;
        BattleManager.Instance.battleMode = BattleManager.BattleMode.GVG; // nobody sits at the buttons: minds push the pads themselves
        own.RunAI(true);
    }

    static void Play(GamePlayPad pad)
    {
        var stick = Vector2.Zero;
        foreach (var (key, same, way) in ways)
            if (Input.IsDown(key) || Input.IsDown(same))
                stick += way;
        if (stick != default)
            (pad.StickDir, pad.StickStrength, pad.StickTouchDown) = (Vector2.Normalize(stick), 1, true);
        if (Input.IsPressed(Key.Space))
            pad.StickFlickVelocity = pad.StickDir * GameConst.StepInptuFlickMagnitudeThreshold * 2;
        (pad.PushAttack, pad.HoldAttack) = (Input.IsPressed(Key.J), Input.IsDown(Key.J));
        (pad.PushSkill1, pad.PushSkill2) = (Input.IsPressed(Key.K), Input.IsPressed(Key.L));
    }
}
