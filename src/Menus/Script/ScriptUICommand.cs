namespace Qov;

/// <summary>What stories ask of the screen.</summary>
public enum ScriptUICommand
{
    ShowBG, DeleteBG, ShowScreenEffect, ShakeScreen, ShowMojiEffect, HideMojiEffect, Fade,
    ShowChr, HideChr, AjustChrPos, AjustChrRot, ChangeChrAct, ShowChrEffect, HideChrEffect, ColorChr, UpdateChrDefPos, ChrAnimSpeed,
    ShowChrCut, ShowCut, SwitchCutMask, SwitchUI, ShowText, CloseText, ShakeTextBox, ShowPlaceName,
    WaitTouch, ReleaseWaitTouch, WaitButton, WaitStartScene, WaitLoadScene, WaitEndScene, WaitOpenDialog, WaitForceCancel,
    ShowMask, HideMask, SkipOn, SkipOff, XaruEffectMind,

    /// <summary>The player chooses between up to three lines.</summary>
    ShowChoice,
}

/// <summary>The arguments of a command; what it doesn't use is 0, false or empty.</summary>
public record struct ScriptUICommandData()
{
    public int integerParam1, integerParam2, integerParam3;
    public float floatingParam1, floatingParam2, floatingParam3, floatingParam4, floatingParam5, floatingParam6;
    public bool boolParam1;
    public string strParam1 = "", strParam2 = "", strParam3 = "", strParam4 = "";
    public Action<bool>? func1;
}
