using System.Numerics;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

/// <summary>A command to those who show the characters, mostly to one of them.</summary>
public class BattleCharacterBaseCommand : CustomEventMessageData
{
    public ObjectHandle handle { get; set; }
}

/// <summary>Something that a character plays. What the values mean belongs to the event; the commands below give them names.</summary>
public class BattleCharacterPlayCommand : BattleCharacterBaseCommand
{
    public int intValue { get; set; }
    public int intValue2 { get; set; }
    public int intValue3 { get; set; }
    public float floatValue { get; set; }
    public float floatValue2 { get; set; }
    public HashString hashString { get; set; }
    public ObjectHandle pairHandle { get; set; }
    public ObjectHandle targetHandle { get; set; }
    public List<SkillResultInfo>? skillResultList { get; set; }

    /// <summary>One that has been played serves again: nothing of its last use may stay.</summary>
    public void Begin(ObjectHandle who)
    {
        Begin();
        handle = who;
        intValue = 0;
        intValue2 = 0;
        intValue3 = 0;
        floatValue = 0;
        floatValue2 = 0;
        hashString = default;
        pairHandle = default;
        targetHandle = default;
        skillResultList = null;
    }
}

/// <summary>What a skill has done, before it is played.</summary>
public sealed class SkillSetupCommand : BattleCharacterPlayCommand
{
    /// <summary>How he announces it.</summary>
    public DTSkillAppealType Appeal { get => (DTSkillAppealType)intValue; set => intValue = (int)value; }

    /// <summary>He goes to where it reaches, which is so many hundredths of a metre away.</summary>
    public bool Moves { get => intValue2 == 1; set => intValue2 = value ? 1 : 0; }
    public float RangeMin { get => floatValue; set => floatValue = value; }
    public float RangeMax { get => floatValue2; set => floatValue2 = value; }

    /// <summary>What he has charged.</summary>
    public int Charge { get => intValue3; set => intValue3 = value; }
}

/// <summary>An action set, and the skill that it shows.</summary>
public sealed class ActionSetCommand : BattleCharacterPlayCommand
{
    public HashString ActionSet { get => hashString; set => hashString = value; }
    public int Entry { get => intValue; set => intValue = value; }
    public float SkillRange { get => floatValue; set => floatValue = value; }
    public int SkillManageId { get => intValue3; set => intValue3 = value; }
}

public sealed class CameraChangeCommand : BattleCharacterPlayCommand
{
    public DTCameraMode Mode { get => (DTCameraMode)intValue; set => intValue = (int)value; }
    public CameraInterpolationMode Interpolation { get => (CameraInterpolationMode)intValue2; set => intValue2 = (int)value; }

    /// <summary>Of a written shot, or how the stage ends.</summary>
    public int Number { get => intValue3; set => intValue3 = value; }
}

/// <summary>Whether shots may play.</summary>
public sealed class ScriptCameraCommand : BattleCharacterPlayCommand
{
    public bool Enables { get => intValue == 1; init => intValue = value ? 1 : 0; }
}

/// <summary>What a buff does as the turn ends: it hurts, heals, or only shows itself.</summary>
public sealed class TurnEndCommand : BattleCharacterPlayCommand
{
    public HashString Buff { get => hashString; set => hashString = value; }

    /// <summary>What is lost; below 0 for what is won.</summary>
    public int HpLoss { get => intValue; set => intValue = value; }
    public bool Heals { get => intValue2 == 1; set => intValue2 = value ? 1 : 0; }
    public bool OnlyShows { get => intValue3 == 1; set => intValue3 = value ? 1 : 0; }
}

/// <param name="isWait">The next one of the list waits for this one's end.</param>
public readonly record struct BattleCharacterPlayCommandInfo(CharacterProxyEventType eventType, BattleCharacterPlayCommand command,
    bool isWait = true);

public sealed class CharacterMoveCommand : BattleCharacterBaseCommand
{
    public Vector3 pos { get; set; }
    public Quaternion rotate { get; set; } = Quaternion.Identity;
    public bool isOut { get; init; }
    public MoveBattleInfo? battleInfo { get; set; }
}

/// <summary>What the turn is about while the characters walk back to their places.</summary>
public readonly record struct MoveBattleInfo(bool HasNextCommand, DTBattleButtonType NextCommandInputButton, bool IsAutoBattle,
    ObjectHandle CurrentTurnCharaHandle, TeamType CurrentTurnCharacterTeamType, ObjectHandle PreTurnCharaHandle,
        TeamType PreTurnCharacterTeamType);

/// <summary>Who comes onto the stage or leaves it, and what is loaded for that.</summary>
public sealed class CharacterLoadCommand : BattleCharacterBaseCommand
{
    public List<int> personalSituationIdList { get; init; } = [];
    public LoadStatueResourceType loadResourceType { get; init; } = LoadStatueResourceType.Battle;
    public List<TeamCharacterInfo> statueInfoList { get; init; } = [];

    /// <summary>The voice of each of them.</summary>
    public List<StatueCueSheetKey> cueSheetKeyList { get; init; } = [];

    /// <summary>Without those who fight beside them.</summary>
    public bool isOnlyMain { get; init; }

    public Vector3 pivotPos { get; init; }

    /// <summary>Gets each model as it is ready, outside of battles also as it comes; nothing for one that isn't there.</summary>
    public Action<CharacterObject>? callbackFunc { get; init; }
}

public enum CharacterChangeType { Normal, Dead }

public sealed class CharacterChangeCommand : BattleCharacterBaseCommand
{
    /// <summary>A boss who comes for the first time.</summary>
    public bool introduces { get; set; }

    public CharacterChangeType changeType { get; set; }
    public TeamCharacterInfo? targetCharacterInfo { get; set; }
    public TeamCharacterInfo? reserveCharacterInfo { get; set; }
}

public enum CharacterAttribute { None, Default, Stand }

public sealed class CharacterShowCommand : BattleCharacterBaseCommand
{
    public bool show { get; set; }
    public bool notEffectDraw { get; set; }
    public CharacterAttribute targetAttribute { get; set; }
}

public sealed class CommandSelectCharacterCommand : BattleCharacterBaseCommand
{
    public bool enableFlag { get; set; }
}

public sealed class ReversalModeCommand : BattleCharacterBaseCommand
{
    public bool drawFlag { get; set; }
    public ObjectHandle useCharaHandle { get; set; }
    public TeamType useTeam { get; set; }
    public ReversalType effectType { get; set; }
    public bool isLoopStart { get; set; }
    public bool outPlay { get; set; }
}

public sealed class TimeStopModeCommand : BattleCharacterBaseCommand
{
    public bool drawFlag { get; set; }
    public bool enable { get; set; }
    public bool effectDrawFlag { get; set; }
    public bool outPlay { get; set; }
    public bool loopPlay { get; set; }
}

/// <summary>It skips time, or does so no more.</summary>
public sealed class TimeSkipModeCommand : BattleCharacterBaseCommand
{
    public bool enable { get; init; }
}

/// <summary>Who takes part in what is played next; the others may fade when they stand before the camera.</summary>
public sealed class CharaPlayShowStateCommand : BattleCharacterBaseCommand
{
    public readonly record struct ShowState(ObjectHandle handle, bool play);

    public List<ShowState> showStateList { get; init; } = [];
}

/// <summary>Everybody stands still while a special skill plays its own scene.</summary>
public sealed class SpSkillPauseCommand : BattleCharacterBaseCommand
{
    public bool pauseFlag { get; set; }
}

/// <summary>Everybody stands still for so many seconds.</summary>
public sealed class AllCharaPauseCommand : BattleCharacterBaseCommand
{
    public float pauseTime { get; init; }
    public Action? endCollback { get; init; }
}
