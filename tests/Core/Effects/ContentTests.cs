/*
 * Plays the effects in the content folder one after another, with real compiling and pooling but a
 * white dot for each picture. An effect passes if it shows lights, keeps to a limit and goes away.
 * The class is itself the source of assets, so no picture has to be loaded.
 */
using GwSystem.GwGraphics;
using Qov.Content;

namespace Qov.Tests.Effects;

public class ContentTests : EffectTest, ISceneSource
{
    static readonly Texture white = Texture.FromPixels(1, 1, [255, 255, 255, 255]);

    Action<Scene>? ISceneSource.FindScene(string name) => null;
    /// <summary>
    /// Answers with the same texture whatever type or name is asked for.
    /// </summary>
    object? ISceneSource.FindAsset(Type type, string name) => white;

    [Fact]
    public void Every_effect_of_the_game_shows_itself_and_ends_when_told_to()
    {
        // Has to come before the templates are built, since building is when their assets are
        // asked for.
        Scenes.Sources.Add(this);
        foreach (string file in Directory.EnumerateFiles(Path.Combine(new ContentOptions().Source, "effects")))
            foreach (var effect in new SceneCompiler().Compile(file, File.ReadAllText(file), "Effects").Roots)
                Effects.CreateEffectPool(effect.Name, new SceneFile(SceneWriter.Write([effect])).BuildTemplate(effect.Name), 1,
                    EffectManager.NotEnoughMode.Increase);

        // The pools keep their copies in the permanent scene, one for each effect. NotEmpty keeps
        // an empty folder from passing as success.
        var all = Scene.Permanent.Roots.SelectMany(root => root.GetAll<EffectControlComponent>()).ToList();
        Assert.NotEmpty(all);
        foreach (var effect in all)
        {
            var systems = effect.Object.GetAll<ParticleSystem>();
            bool loops = systems.Exists(system => system.Style.Loops);
            int index = Effects.Play(effect.Name, default, autoDispose: EffectManager.AutoDisposeType.ManagedDispose);
            // Moves the effect along x from 0 to 0.9, a step of the game at each place, so it is
            // tried in motion.
            for (int i = 0; i < 10; i++)
            {
                Effects.SetPosition(index, new(i * 0.1f, 0, 0));
                Game.Step();
            }
            Assert.True(Game.StepUntil(() => systems.Sum(system => system.Simulation.Count) > 0, 1), $"{effect.Name} shows nothing");
            // The lights of all its systems are added up, so splitting an effect into several
            // doesn't get it round the limit.
            Assert.True(systems.Sum(system => system.Simulation.Count) <= 150, $"{effect.Name} takes too many lights");
            // A loop goes on until it is told to stop; the others must end by themselves. Either
            // way the manager has to give up the index.
            if (loops)
                Effects.StopEmit(index);
            Assert.True(Game.StepUntil(() => !Effects.IsManagedEffect(index), 8), $"{effect.Name} never ends");
        }
    }
}
