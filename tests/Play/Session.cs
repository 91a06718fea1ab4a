using Qov.Desktop;
using Qov.Engine;

namespace Qov.Tests.Play;

/// <summary>The game as one player on one device has it. Starting it again is what the next day is to him.</summary>
public sealed class Session(string folder) : IDisposable
{
    Client? client;

    /// <summary>Holds all that is kept between two starts.</summary>
    public string Folder => folder;

    public Player Player { get; } = new();

    /// <summary>Starts the program, ending it first if it runs.</summary>
    public void Start(string? data = null)
    {
        client?.Dispose();
        client = new Client(data ?? folder, stepped: true);
    }

    /// <summary>Finds the way to a screen, and fails if that screen is then not at rest.</summary>
    public void GoTo(SceneChangeParam.ScneType screen)
    {
        new Road(Player).To(screen.ToString());
        Player.WaitIdle();
    }

    public void Dispose() => client?.Dispose();
}
