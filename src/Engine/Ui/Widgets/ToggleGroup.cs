namespace Qov.Engine;

/// <summary>Toggles of which one is on.</summary>
public sealed partial class ToggleGroup : Component
{
    internal readonly List<Toggle> Members = [];

    /// <summary>The one that is on may be switched off.</summary>
    [Authored] public bool MayBeEmpty { get; set; }

    public Toggle? Current => Members.Find(static toggle => toggle.IsOn);

    internal bool IsOnlyOne(Toggle toggle) => Members.TrueForAll(other => other == toggle || !other.IsOn);

    internal void Follow(Toggle next)
    {
        foreach (var other in Members.ToArray())
            if (other != next)
                other.IsOn = false;
    }
}
