/*
 * Takes effects the whole way a game does: compiled from text, written to an archive, loaded
 * through ResourceManager and played by EffectManager. The tuning table travels the same way and
 * must be loaded before the pools are made, since it decides their size and which effects a device
 * is spared. The archives lie in a temporary folder of the test's own.
 */
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using Qov.Content;
using static GwSystem.GwGraphics.EffectManager;

namespace Qov.Tests.Effects;

public sealed class ArchiveTests : EffectTest
{
    readonly string folder = Directory.CreateTempSubdirectory("qov-effects-").FullName;

    public override void Dispose()
    {
        // Resources are let go before the folder is deleted, because an open file can keep it from
        // going.
        ResourceManager.Instance.Clean();
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <summary>
    /// Each stage waits for the one before: bound, then loaded, then closed. Closing at the end
    /// means that what the test plays later can't lean on the open archive. Folders.Application has
    /// to be set by then.
    /// </summary>
    static void Load(string name, params ArchiveItem[] items)
    {
        File.WriteAllBytes(Path.Combine(Folders.Application, name + ".bytes"), Archive.Write(items));
        ResourceManager.Instance.BindBundle([name]);
        Assert.True(Game.StepUntil(() => ResourceManager.Instance.IsBundle(name), 5));
        ResourceManager.Instance.LoadAllAssets(name);
        Assert.True(Game.StepUntil(() => ResourceManager.Instance.IsLoadResourcesAll(name), 5));
        ResourceManager.Instance.UnloadBundle(name);
    }

    /// <summary>Written as text, loaded from an archive that is closed again, tuned by the table of the game.</summary>
    [Fact]
    public void The_tuning_table_sizes_pools_and_spares_weak_devices()
    {
        Folders.Application = folder;
        ResourceManager.Instance.SetVersionCheck(false);
        // Three rows for three purposes: few is about the size of its pool, fine and plain are
        // about the level at which an effect is left out.
        var table = new EffectSettingParam
        {
            Param = [new() { effectName = "few", poolNum = 2, poolType = 1 }, new() { effectName = "fine", reductionLevel = 3 },
                new() { effectName = "plain", reductionLevel = 2 }],
        };
        Load(ResourceConst.InMemoryMasterDataAssetBundleName, DataAsset.Item(ResourceConst.EffectReductiionParamAssetPath, table));
        var effects = new SceneCompiler().Compile("effects.xml",
            "<Effects><ParticleSystem each=\"few fine plain\" name=\"{it}\" pos=\"0 1 0\">"
            + "<style loops=\"yes\" burst=\"5\"/></ParticleSystem></Effects>", "Effects");
        Assert.Empty(effects.Problems.All);
        // Each effect becomes an item of its own, under the path by which CreateEffectPool asks
        // for it later.
        Load("effect_res", [.. effects.Roots.Select(root =>
            new ArchiveItem($"Effect/{root.Name}.prefab", "object", SceneWriter.Write([root])))]);

        Assert.True(Effects.SetupReductionSetting());
        Effects.CreateEffectPoolFromAssetBundle("effect_res");
        // With the setting at 2, fine with its level 3 is refused with a code, while plain with
        // level 2 still plays and gives an index of zero or more.
        SaveDataManager.Instance.systemSettings.GraphicsSetting = 2;
        Assert.Equal(PlayFailCodeGraphicsSettingReduction, Effects.Play("fine", default, autoDispose: AutoDisposeType.Managed));
        Assert.True(Effects.Play("plain", default, autoDispose: AutoDisposeType.Managed) >= 0);
        Game.Step();
        // Single also shows that the refused effect left nothing playing; the five lights are the
        // burst from the text.
        Assert.Equal(5, LightsOf(Playing.Single()).Count);

        PlayThree();
        Assert.Equal(3, Effects.CountPlaying("few")); // a pool that begins empty is not for the table
        // The call asks for 5, but the table says 2, and NotCreate forbids more. Of three plays
        // two remain, and the three from before no longer count.
        Effects.CreateEffectPool("effect_res", "Effect/few.prefab", 5, EffectManager.NotEnoughMode.NotCreate);
        PlayThree();
        Assert.Equal(2, Effects.CountPlaying("few"));

        static void PlayThree()
        {
            for (int i = 0; i < 3; i++)
                Effects.Play("few", default);
        }
    }
}
