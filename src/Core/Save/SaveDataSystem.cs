namespace Qov;

/// <summary>The player's settings of this device. Screens change them in place and save them when they close.</summary>
public class SaveDataSystem
{
    public enum CameraCategory { Battle, Clan }

    public enum SoundCategory { BGM, SE, VOICE }

    public enum ParamLevel { Lv1 = 1, Lv2, Lv3, Lv4, Lv5 }

    public bool[] CameraSetting = [false, false];
    public bool[] SoundSetting = [true, true, true];
    public bool EnableEnemyHitpoint = true, EnableSpecialCutin = true;

    /// <summary>A ParamLevel.</summary>
    public int GraphicsSetting = (int)ParamLevel.Lv3;

    /// <summary>1 runs at 30 frames a second, 2 at 60.</summary>
    public int PerformanceSetting = TimeManager.TargetFrameRate == 60 ? 2 : 1;

    public bool GasyaProductionSkip, AwakeProductionSkip;

    /// <summary>He has run, struck and stepped aside in a battle that he fights himself.</summary>
    public bool KnowsActionBattle;

    /// <summary>How often he has chosen a command while he was told what its diamonds, and what an enemy's arrow mean.</summary>
    public int TurnCostsTold, TurnTypesTold;
}

/// <summary>Of what the player wants to be told while he is away.</summary>
public class SaveDataNetwork
{
    public bool enableAlertEventStart = true, enableAlertAPMax = true, enableAlertBPMax = true, enableAlertRPMax = true;
}
