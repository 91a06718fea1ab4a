namespace Qov.Engine;

public enum MovieStatus { Stop, Playing, PlayEnd, Error }

/// <summary>Plays the film of a <see cref="MovieSurface"/>.</summary>
public sealed class MoviePlayer
{
    string file = "";

    public MovieStatus Status { get; private set; }

    public float Volume { get; set; } = 1;

    /// <summary>Seconds that are read ahead.</summary>
    public double BufferingTime { get; set; }

    public void SetFile(string name) => file = name;

    public void Play()
    {
        Log.Missing("movie", file);
        Status = MovieStatus.Error;
    }

    public void Stop() => Status = MovieStatus.Stop;
}
