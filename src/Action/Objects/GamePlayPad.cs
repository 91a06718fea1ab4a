/*
 * Holds one frame's orders to a character: the state of the stick and two sets of button bits,
 * Pushed and Held. The named button properties are views of single bits in those sets.
 * GamePlayPadManager writes the sets whole for the player, while a running mind empties its pad
 * through Clear early in the frame, before its machines run.
 */
using System.Numerics;

namespace Qov;

/// <summary>
/// Each button has a bit of its own, so one value can carry several: Attack with Skill2 is 1 + 4 =
/// 5.
/// </summary>
[Flags]
public enum PadButtons
{
    None = 0, Attack = 1, Skill1 = 2, Skill2 = 4, Skill3 = 8, Sp1 = 16, Sp2 = 32, Sp3 = 64, KivakiMode = 128, AssistSkill = 256,
}

/// <summary>What a character is told to do in this frame, by the player or by its mind.</summary>
public partial class GamePlayPad : Component
{
    public Vector2 StickDir { get; set; }
    public Vector2 StickFlickVelocity { get; set; }
    public float StickStrength { get; set; }
    public bool StickTouchDown { get; set; }

    /// <summary>In this very frame.</summary>
    public PadButtons Pushed { get; set; }

    /// <summary>
    /// The player's input puts pushed buttons in here as well, but setting a Push property leaves
    /// this set untouched.
    /// </summary>
    public PadButtons Held { get; set; }

    /// <summary>
    /// The setter rewrites one bit and keeps the others, so several buttons can be set in one
    /// frame, in any order.
    /// </summary>
    public bool PushAttack { get => Is(Pushed, PadButtons.Attack); set => Pushed = With(Pushed, PadButtons.Attack, value); }
    public bool PushSkill1 { get => Is(Pushed, PadButtons.Skill1); set => Pushed = With(Pushed, PadButtons.Skill1, value); }
    public bool PushSkill2 { get => Is(Pushed, PadButtons.Skill2); set => Pushed = With(Pushed, PadButtons.Skill2, value); }
    public bool PushSkill3 { get => Is(Pushed, PadButtons.Skill3); set => Pushed = With(Pushed, PadButtons.Skill3, value); }
    public bool PushSp1 { get => Is(Pushed, PadButtons.Sp1); set => Pushed = With(Pushed, PadButtons.Sp1, value); }
    public bool PushSp2 { get => Is(Pushed, PadButtons.Sp2); set => Pushed = With(Pushed, PadButtons.Sp2, value); }
    public bool PushSp3 { get => Is(Pushed, PadButtons.Sp3); set => Pushed = With(Pushed, PadButtons.Sp3, value); }
    public bool PushKivakiMode { get => Is(Pushed, PadButtons.KivakiMode); set => Pushed = With(Pushed, PadButtons.KivakiMode, value); }
    public bool PushAssistSkill { get => Is(Pushed, PadButtons.AssistSkill); set => Pushed = With(Pushed, PadButtons.AssistSkill, value); }
    public bool HoldAttack { get => Is(Held, PadButtons.Attack); set => Held = With(Held, PadButtons.Attack, value); }
    public bool HoldSkill1 { get => Is(Held, PadButtons.Skill1); set => Held = With(Held, PadButtons.Skill1, value); }
    public bool HoldSkill2 { get => Is(Held, PadButtons.Skill2); set => Held = With(Held, PadButtons.Skill2, value); }
    public bool HoldSkill3 { get => Is(Held, PadButtons.Skill3); set => Held = With(Held, PadButtons.Skill3, value); }
    public bool HoldSp1 { get => Is(Held, PadButtons.Sp1); set => Held = With(Held, PadButtons.Sp1, value); }
    public bool HoldSp2 { get => Is(Held, PadButtons.Sp2); set => Held = With(Held, PadButtons.Sp2, value); }
    public bool HoldSp3 { get => Is(Held, PadButtons.Sp3); set => Held = With(Held, PadButtons.Sp3, value); }

    /// <summary>A quick push of the stick: the character steps aside.</summary>
    public bool StepFlick => GamePlayPadManager.Instance is not { StepActionInputEnable: false }
        && StickFlickVelocity.Length() > GameConst.StepInptuFlickMagnitudeThreshold;

    /// <summary>
    /// The setters touch only their own bit, so without this a button that a mind has set would
    /// still be on in its next frame.
    /// </summary>
    public void Clear()
    {
        StickDir = default;
        StickFlickVelocity = default;
        StickStrength = 0;
        StickTouchDown = false;
        Pushed = Held = PadButtons.None;
    }

    static bool Is(PadButtons buttons, PadButtons one) => (buttons & one) != 0;
    /// <summary>
    /// Switching Skill2 off in 5 gives 5 &amp; ~4 = 1, Attack alone. Switching off what isn't set
    /// changes nothing.
    /// </summary>
    static PadButtons With(PadButtons buttons, PadButtons one, bool on) => on ? buttons | one : buttons & ~one;
}
