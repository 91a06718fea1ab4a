namespace GwSystem.GwIO;

enum ResourceTaskType { DOWNLOAD, BIND, LOAD }

/// <summary>A request on its way. All who ask for the same thing meanwhile share its progress.</summary>
sealed class RequestTask
{
    public ResourceProgress Progress { get; } = new();

    /// <summary>How many ask for it.</summary>
    public int Askers { get; set; } = 1;

    public bool Succeeded { get; set; }

    public Routine? Routine { get; set; }
}
