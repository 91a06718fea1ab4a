namespace Qov.Engine;

/// <summary>Sounds that are turned down or paused together, such as music.</summary>
public sealed class SoundCategory(string name)
{
    public string Name => name;
    public float Volume { get; set; } = 1;
    public bool IsPaused { get; set; }

    public override string ToString() => name;
}
