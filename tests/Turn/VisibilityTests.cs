using Qov.Tests;

namespace Qov.dtbattle.Tests;

/// <summary>Whether a figure is seen after some have hidden it for a while and others for good.</summary>
public sealed class VisibilityTests : EngineTest
{
    [Theory]
    [InlineData("push- pop", true)]
    [InlineData("hide push+ push- pop pop", false)]
    [InlineData("push- hide pop", false)] // he left while he was hidden: nothing brings him back
    [InlineData("push- show", true)]
    [InlineData("hide pop", false)]
    public void AFigureIsSeen(string course, bool isSeen)
    {
        var figure = new SceneObject("figure").Add<CharacterObject>();
        foreach (string word in course.Split(' '))
            switch (word)
            {
                case "show" or "hide": figure.SetVisibility(word == "show"); break;
                case "pop": figure.PopVisibility(); break;
                default: figure.PushVisibility(word == "push+"); break;
            }
        Assert.Equal(isSeen, figure.Visible);
    }
}
