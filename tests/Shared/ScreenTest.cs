/*
 * Prepares a running game for screen tests: the constructor clears the UI, offers this test as a
 * scene source, adds the manager and steps once. Derived tests put scene builders into Made under
 * the scene's name, and FindScene runs them on a new root.
 */
namespace Qov.Tests.Screens;

/// <summary>A test with all managers and with screens made of code; a scene that the test doesn't make is empty.</summary>
public abstract class ScreenTest : EngineTest, ISceneSource
{
    protected Dictionary<string, Action<SceneObject>> Made { get; } = [];

    protected static LoadingManager Loading => LoadingManager.Instance;
    protected static GameSceneSetManager Sets => GameSceneSetManager.Instance;

    protected ScreenTest()
    {
        GwSystem.GwUI.UIManager.Clear();
        Layer.Register();
        Made["LoadUI"] = root => new SceneObject("LoadUIController", root).Add<LoadUIController>();
        // Comes before the manager and the first step, so that scenes asked for there are found.
        Scenes.Sources.Add(this);
        new SceneObject("Manager").Add<QovManager>();
        Game.Step();
    }

    Action<Scene>? ISceneSource.FindScene(string name) => scene =>
        Made.GetValueOrDefault(name)?.Invoke(new SceneObject("root", scene: scene));

    /// <summary>
    /// The message is composed after the stepping, so it names the state that loading got stuck in.
    /// </summary>
    protected static void StepUntilIdle() => Assert.True(Game.StepUntil(() => !Loading.IsLoading, 20), $"still in {Loading.State}");

    protected static string LoadedScenes => string.Join(' ', Scenes.All.Select(scene => scene.Name).Order());
}
