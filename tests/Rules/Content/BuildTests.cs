/*
 * Builds the content into a temporary folder, opens the resulting inappbundle as a scene source
 * and finds an object in the Gallery scene, so that what the build writes is checked by the code
 * that reads it.
 */
using Qov.Content;

namespace Qov.Tests.Content;

public class BuildTests : EngineTest
{
    [Fact]
    public void TheClientReadsWhatWasBuilt()
    {
        string output = Directory.CreateTempSubdirectory("qov-content-").FullName;
        try
        {
            var options = new ContentOptions { Output = output };
            Assert.Empty(ContentBuild.Run(options).Problems);
            Scenes.Sources.Add(Archive.Open(Path.Combine(options.App, "inappbundle")));
            Scenes.Load("Gallery");
            Game.Step();
            Assert.NotNull(Scenes.FindObject("root"));
        }
        finally
        {
            Directory.Delete(output, true);
        }
    }
}
