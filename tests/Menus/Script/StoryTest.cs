/*
 * Gives derived tests a small application folder in which the game can play their Lua stories. The
 * constructor builds the content, fills the folder and opens it; Play packs a source with its
 * lines and starts it. Tell does so for mere steps, which it wraps in a coroutine: pause() leaves
 * it, and waitRelease resumes it when the wait is over. AssertOver closes a test by waiting for
 * the end.
 */
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using Qov.Content;
using Qov.Tests.Screens;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Script;

/// <summary>A test that plays stories of its own on the game's real screen for them.</summary>
public abstract class StoryTest : ScreenTest
{
    /// <summary>
    /// The error tests expect this name in messages such as "r_ev_test:1".
    /// </summary>
    const string Pack = "r_ev_test";

    readonly string folder = Directory.CreateTempSubdirectory("qov-story-").FullName;

    protected Player Player { get; } = new();

    protected static GameScriptManager Stories => GameScriptManager.Instance;

    protected StoryTest()
    {
        var content = new ContentOptions();
        // The build comes first because the lines below copy what it has made; a problem in the
        // content stops the test here.
        Assert.Empty(ContentBuild.Run(content).Problems);
        File.Copy(Path.Combine(content.App, ResourceConst.InAppAssetBundleName), Path.Combine(folder, ResourceConst.InAppAssetBundleName));
        // Empty archives stand in for those that the game loads along with the story screen, so
        // loading finds each file without real contents.
        foreach (string archive in ResourceConst.residentAssetBundleList.Concat(SceneData.GetSceneSetting(ScneType.Script)!.bundleNameList))
            File.WriteAllBytes(Path.Combine(folder, ArchiveMap.FullName(archive)), Archive.Write([]));
        // The scene of the story screen is the real one. It is served under an encoded name and
        // sealed, so it is unsealed with the content's keys and stored under its plain name.
        var keys = Qov.Content.ContentKeys.Load(content);
        File.WriteAllBytes(Path.Combine(folder, "scene_script.bytes"),
            new Cryptgraphy(keys.assetkey, keys.assetvector)
                .Unseal(File.ReadAllBytes(Path.Combine(content.Served, XorCrypt.FileName("scene_script.bytes", keys.assetkey))))!);
        // The folder must be complete and set before the archive is opened and scenes are loaded.
        Folders.Application = folder;
        ApplicationArchive.Open();
        ResourceManager.Instance.SetVersionCheck(false);
        Scenes.LoadNow("transitionUI");
        Game.Step();
    }

    public override void Dispose()
    {
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <summary>Stories play over the screen that is there, not in its place.</summary>
    protected bool IsOverlay { get; set; }

    /// <summary>Plays a Lua source to where it first waits.</summary>
    protected Routine Play(string source, params string[] lines)
    {
        // The source and its lines lie in two archives, as the texts have a pack for each
        // language.
        string texts = ResourceConst.GetScriptLanguagePackName(Pack);
        Write(Pack, DataAsset.Item(ResourceConst.GetScriptAssetPath(Pack, "reg"), new QOVLuaCommand { command = source }));
        Write(texts.ToLowerInvariant(), DataAsset.Item(ResourceConst.GetScriptLanguageAssetPath(Pack, "reg"),
            new QOVLuaText { text = [.. lines] }));
        // IsOverlay is read here, so a test must set it before it calls Play or Tell.
        var play = Stories.StartCoroutine(Stories.StartScript(Pack, isSceneChange: !IsOverlay));
        // A faulty script may end without ever being ready, so the end counts too; otherwise this
        // would wait in vain.
        Assert.True(Game.StepUntil(() => Stories.IsScriptReady || play.IsDone, 20));
        return play;

        // Overwrites the file, so a second story in the same test replaces the first.
        void Write(string archive, ArchiveItem item) => File.WriteAllBytes(Path.Combine(folder, archive + ".bytes"), Archive.Write([item]));
    }

    /// <summary>The same for what a story does from its first line to its last.</summary>
    protected Routine Tell(string steps, params string[] lines) => Play($$"""
        local qov, pause, play = QOvLua(), coroutine.yield, nil
        function main()
          play = coroutine.create(function() {{steps}} end)
          waitRelease()
        end
        function waitRelease()
          local well, problem = coroutine.resume(play)
          if not well then error(problem, 0) end
          if coroutine.status(play) == "dead" then qov:end_script() end
        end
        """, lines);

    /// <summary>The story is over, its screen is gone, and nothing that it took is left.</summary>
    protected void AssertOver(Routine play)
    {
        // Both are needed: the routine must have finished and the manager must have let go of the
        // script.
        Assert.True(Game.StepUntil(() => play.IsDone && !Stories.IsScriptRunning, 10), $"still {Stories.State}");
        // The screen may still be on its way out, so the scenes are looked at only when all is
        // quiet.
        Player.WaitIdle();
        Assert.DoesNotContain("ScriptUI", LoadedScenes);
    }
}
