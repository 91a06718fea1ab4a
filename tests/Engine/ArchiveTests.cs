/*
 * Checks that an archive returns what was written into it and that damaged bytes are noticed. Both
 * tests work on Sample, which writes a small archive of a text, an empty scene and a sprite.
 */
namespace Qov.Tests.Engine;

public class ArchiveTests : EngineTest
{
    /// <summary>
    /// Built anew on each read, so a test may change its bytes without touching the next copy.
    /// </summary>
    static byte[] Sample => Archive.Write(
    [
        new("Assets/B.txt", "text", "second letter"u8.ToArray(), "b"),
        new("Hall", "scene", []),
        new("Assets/A.png", "sprite", SpriteFile.Write(ImageFile.EncodePng(2, 1, new byte[8]), new Border(1, 2, 3, 4), 2), "icon/a"),
    ]);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void GivesBackWhatWasWrittenAndTheSameObjectToAll(bool fromFile)
    {
        string path = Path.GetTempFileName();
        File.WriteAllBytes(path, Sample);
        using var archive = fromFile ? Archive.Open(path) : Archive.Open(Sample);
        File.Delete(path); // a new version may take its place while it is open

        // Names are in lower case and in the order written, and the scene isn't among them.
        Assert.Equal(["assets/b.txt", "assets/a.png"], archive.Names);
        Assert.Equal("second letter", ((TextAsset)archive.Load("assets/b.txt")!).Text);
        var sprite = (Sprite)archive.Load("assets/a.png")!;
        // Two pixels at a scale of 2 give a width of 1.
        Assert.Equal((new Border(1, 2, 3, 4), 1f, 2), (sprite.Border, sprite.Size.X, sprite.Texture.Width));

        Scenes.Sources.Add(archive);
        Assert.Same(sprite.Texture, archive.Load("assets/a.png", typeof(Texture)));
        Assert.Same(sprite, Scenes.FindAsset(typeof(Sprite), "icon/a"));
        Assert.Null(archive.Load("assets/missing"));
    }

    [Fact]
    public void DamageIsToldWhereverItIs()
    {
        byte[] sample = Sample;
        for (int length = 0; length < sample.Length; length++)
            Assert.Throws<InvalidDataException>(() => Archive.Open(sample[..length]));

        // The assets' bytes begin 8 bytes plus the number at byte 4 into the archive. Damage
        // before that may stop the opening, but only with InvalidDataException.
        int assets = 8 + BitConverter.ToInt32(sample, 4);
        for (int i = 0; i < sample.Length; i++)
        {
            byte[] damaged = Sample;
            damaged[i] ^= 0x10;
            var archive = (Archive?)null;
            var error = Xunit.Record.Exception(() => archive = Archive.Open(damaged));
            Assert.True(error is null or InvalidDataException, $"byte {i}: {error}");
            // Loading everything comes before the look at IsDamaged, for damage in an asset's
            // bytes must not keep the archive from opening.
            foreach (string name in archive?.Names ?? [])
                archive!.Load(name);
            Assert.True(i < assets || archive!.IsDamaged);
        }
        TakeErrors();
    }
}
