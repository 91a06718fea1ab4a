using System.Numerics;

namespace Qov;

/// <summary>Carries what the player wants to the character that he leads, and to the figure beside it.</summary>
public class GamePlayPadManager : BaseSingleton<GamePlayPadManager>
{
    readonly List<GamePlayPad?> pads = new(2);
    (Vector2 dir, Vector2 flick, float strength, bool touched) stick;
    PadButtons pushed, held;

    /// <summary>Off while minds play for the player: then only what is really pressed comes through.</summary>
    public bool PadUpdateEnable { get; set; } = true;
    public bool StepActionInputEnable { get; set; } = true;

    /// <summary>A person moves the stick in this frame, not a mind.</summary>
    public bool VirtualPadInputExist { get; set; }

    /// <param name="managed">None: nobody hears the player.</param>
    public void ManagePad(params ReadOnlySpan<GamePlayPad?> managed)
    {
        pads.Clear();
        pads.AddRange(managed);
    }

    /// <summary>Finds again whom the player leads.</summary>
    public void SearchGamePlayPad()
    {
        if (TeamManager.Instance.GetControllerCharacter() is { } led)
            ManagePad(led.Pad, led.PairCharacter?.Pad);
        else
            ManagePad();
    }

    // Kept until the next frame's step

    public void SetStickState(Vector2 direction, Vector2 flickVelocity, float strength, bool touched) =>
        stick = (direction, flickVelocity, strength, touched);

    public void PushAttack() => pushed |= PadButtons.Attack;
    public void PushSkill1() => pushed |= PadButtons.Skill1;
    public void PushSkill2() => pushed |= PadButtons.Skill2;
    public void PushSkill3() => pushed |= PadButtons.Skill3;
    public void PushSpecial1() => pushed |= PadButtons.Sp1;
    public void PushSpecial2() => pushed |= PadButtons.Sp2;
    public void PushSpecial3() => pushed |= PadButtons.Sp3;
    public void PushKivakiMode() => pushed |= PadButtons.KivakiMode;
    public void HoldAttack() => held |= PadButtons.Attack;
    public void HoldSkill1() => held |= PadButtons.Skill1;
    public void HoldSkill2() => held |= PadButtons.Skill2;
    public void HoldSkill3() => held |= PadButtons.Skill3;
    public void HoldSpecial1() => held |= PadButtons.Sp1;
    public void HoldSpecial2() => held |= PadButtons.Sp2;
    public void HoldSpecial3() => held |= PadButtons.Sp3;

    public override void OnFrame()
    {
        bool isOver = BattleManager.Instance.mode == BattleManager.Mode.EndBattle;
        if (isOver)
            Forget(); // nobody runs on through the last picture
        if (isOver || !PauseManager.Instance.IsPadPause)
            foreach (var pad in pads)
                if (pad.Exists())
                    Write(pad);
        Forget();
    }

    void Forget()
    {
        stick = default;
        pushed = 0;
        held = 0;
    }

    void Write(GamePlayPad pad)
    {
        bool isNeutral = stick.strength == 0 && stick.flick == default;
        if (PadUpdateEnable || !isNeutral)
            (pad.StickDir, pad.StickFlickVelocity, pad.StickStrength, pad.StickTouchDown) = stick;
        if (PadUpdateEnable || (pushed | held) != 0)
        {
            pad.Pushed = pushed;
            pad.Held = pushed | held;
        }
    }
}
