using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>None means no place at all; only who stands in front fights.</summary>
public enum FormationPositionType { None = -1, Front, Back }

/// <summary>OverkillDead fell while the reversal's finishing stage ran, and still stands there for it.</summary>
public enum DTBattleDeadTiming { Alive, NormalDead, OverkillDead }

/// <summary>What changes about a member's place in the team. Saved with the battle.</summary>
public sealed class TeamCharacterState
{
    /// <summary>The place in the team's list, from when the member joined.</summary>
    [JsonPropertyName("_positionIdxInTeam")]
    public int PositionIdxInTeam { get; set; } = -1;

    /// <summary>The place on the field, handed over in a change.</summary>
    [JsonPropertyName("_currentPositionIdxInTeam")]
    public int CurrentPositionIdxInTeam { get; set; } = -1;

    [JsonPropertyName("_formationPositionType")]
    public FormationPositionType FormationPositionType
    {
        get;
        set
        {
            field = value;
            if (value == FormationPositionType.Front)
                CameUp = true;
        }
    }

    /// <summary>Has stood in front at least once.</summary>
    [JsonPropertyName("_cameUp")]
    public bool CameUp { get; set; }

    [JsonPropertyName("_deadTiming")]
    public DTBattleDeadTiming DeadTiming { get; set; }

    public void Init(bool isInitBack)
    {
        FormationPositionType = isInitBack ? FormationPositionType.Back : FormationPositionType.Front;
        CameUp = !isInitBack;
    }
}
