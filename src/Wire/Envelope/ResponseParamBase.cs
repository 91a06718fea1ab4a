namespace Qov;

/// <summary>What every reply carries, before its own fields.</summary>
public abstract class ResponseParamBase : Record
{
    public ResponseParameterCode.Status status = ResponseParameterCode.Status.E_UNKNOWN;
    public EmergencyInfo? emergencyInfo;
    public string frenzyTextId = "";

    /// <summary>The player as he is now, in every reply that has a field userInfo. The client takes him in by itself.</summary>
    public virtual UserInfo? CurrentPlayer => null;
}

/// <summary>A notice that runs across the screen whatever the player does.</summary>
public partial class EmergencyInfo : Record
{
    public int id;
    public string info = "";

    /// <summary>How many times the notice passes.</summary>
    public int scroll;

    public bool IsValid => id != 0;
}

public partial class ErrorResponse : ResponseParamBase { public string msg = "", trace = ""; }
