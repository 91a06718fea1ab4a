namespace Qov;

/// <summary>Something works on it from now on, and on the other one of its pair.</summary>
public sealed partial class DoSetAbnormalStatus : InstantAction
{
    [Authored, Names("buff")] public string buffId = "";
}
