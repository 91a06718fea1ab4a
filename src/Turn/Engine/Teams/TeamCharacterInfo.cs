namespace Qov.dtbattle;

public enum InTeamAttribute { None, Leader, Boss, Assist }

/// <summary>A member of a team in battle: its handle, the records it was made from, and where it stands.</summary>
public sealed class TeamCharacterInfo
{
    public TeamType teamType { get; internal set; }
    public required ObjectHandle handle { get; init; }

    /// <summary>The second figure of a statue that fights as a pair.</summary>
    public ObjectHandle subHandle { get; init; }

    public required InTeamAttribute attribute { get; init; }
    public StatueSetting? statueSetting { get; init; }
    public required BaseStatueInfo statueInfo { get; init; }

    /// <summary>Only enemies of an area have one.</summary>
    public DTBattleAreaSettingElement? enemyInfo { get; init; }

    public TeamCharacterState TeamCharacterState { get; private set; } = new();

    public bool IsFront => TeamCharacterState.FormationPositionType == FormationPositionType.Front;

    public void LoadInit(TeamCharacterState setState) => TeamCharacterState = setState;

    /// <summary>A defeated enemy stays in sight when it is meant to vanish in its own way.</summary>
    public bool EnableShow() => TeamCharacterState.FormationPositionType != FormationPositionType.Back && teamType switch
    {
        TeamType.Player => true,
        TeamType.Enemy => TeamCharacterState.DeadTiming != DTBattleDeadTiming.NormalDead || enemyInfo is { disappear: BoolType.True },
        _ => false,
    };
}
