namespace GwSystem.GwUtil;

/// <summary>F9: what holds the screen up, and since when.</summary>
public sealed partial class HeldList : DeveloperList
{
    protected override Key Key => Key.F9;
    protected override IEnumerable<string> Lines => Idle.Held().DefaultIfEmpty("nothing is held");
}
