using Qov.Content;

namespace Qov.Tests.Screens;

/// <summary>A screen test with the scenes that come with the application, as they are authored.</summary>
public abstract class AuthoredScreenTest : ScreenTest
{
    protected Player Player { get; } = new();

    protected AuthoredScreenTest()
    {
        var content = new ContentOptions();
        Assert.Empty(ContentBuild.Run(content).Problems);
        Folders.Application = content.App;
        ApplicationArchive.Open();
        Game.Step();
    }
}
