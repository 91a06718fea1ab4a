/*
 * Plays generated files through a MovieSurface and checks that picture, time and status agree. The
 * files are written first, then the Game is stepped on the window's thread while the player is
 * watched. Picture n is filled with the value 10 * n, so one byte tells which picture is shown.
 */
using Qov.Content;

namespace Qov.Tests;

public class MovieTests(WindowFixture fixture) : IDisposable
{
    const int Width = 64, Height = 32, Rate = 25, Count = 25;

    readonly string file = Path.Combine(Path.GetTempPath(), $"movie{Environment.ProcessId}");

    public void Dispose()
    {
        // xUnit makes a new instance for each case, so this runs between them and no sound is left
        // beside the film of the silent case. Delete accepts a file that does not exist.
        File.Delete(file);
        File.Delete(file + ".ogg");
    }

    /// <summary>Each picture is as bright as its number says. They follow the sound, which lasts a little less than they do.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PicturesComeWhenTheyAreDue(bool withSound)
    {
        using (var target = File.Create(file))
            AviFile.Write(target, Width, Height, Rate, [.. Enumerable.Range(0, Count)
                .Select(number => ImageFile.EncodeJpeg(Width, Height, Enumerable.Repeat((byte)(number * 10), Width * Height * 4)
                .ToArray()))]);
        if (withSound)
            File.WriteAllBytes(file + ".ogg", OggFile.Write(new StereoSound(StereoSound.Rate * 9 / 10), mono: true));

        fixture.Run(_ =>
        {
            Log.Reset();
            Game.Start(stepped: true);
            var surface = new SceneObject("surface").Add<MovieSurface>();
            surface.Player.SetFile(file);
            surface.Player.Play();
            Game.Step();
            for (int frame = 0; frame < 58; frame++)
            {
                Game.Step();
                // At time 0.5 the left side is 12.5, and picture 12 gives 120 / 10 = 12. The 1.2
                // leaves room for that fraction and for JPEG's loss.
                Assert.Equal(surface.Player.Time * Rate, surface.Player.Texture!.Pixels![0] / 10.0, 1.2);
            }
            Assert.Equal(MovieStatus.Playing, surface.Player.Status);
            Assert.True(Game.StepUntil(() => surface.Player.Status == MovieStatus.PlayEnd, 0.2));
            surface.Player.Stop();
            Assert.Empty(Log.Errors);
        });
    }

    [Fact]
    public void AFileThatIsNoFilmEndsAtOnce()
    {
        File.WriteAllText(file, "RIFF, but no film");
        fixture.Run(_ =>
        {
            Game.Start(stepped: true);
            var player = new SceneObject("surface").Add<MovieSurface>().Player;
            player.SetFile(file);
            player.Play();
            Assert.True(Game.StepUntil(() => player.Status == MovieStatus.Error, 1));
            Assert.Contains(Log.Errors, error => error.Contains("no AVI file"));
            // Removes the expected error, so that it is not counted against a later test.
            Log.Reset();
        });
    }
}
