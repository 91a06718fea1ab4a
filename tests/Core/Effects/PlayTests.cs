/*
 * Plays effects from pools and checks who ends, pauses, moves or reuses them. A test makes a pool
 * under a name, plays from it, lets time pass with Step, and then asks either by the number that
 * Play returned or by looking at the copies in Playing. Sparks that don't loop last between 0.45
 * and 0.65 seconds, and the steps are chosen around that. A number stays valid as long as its
 * effect is managed, so IsManagedEffect also tells whether an effect has ended.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwObject;
using static GwSystem.GwGraphics.EffectManager;
using NotEnoughMode = GwSystem.GwGraphics.EffectManager.NotEnoughMode;

namespace Qov.Tests.Effects;

public class PlayTests : EffectTest
{
    /// <summary>
    /// The Managed kinds return a number to hold on to, the Dispose kinds end when their sparks are
    /// over. A kind without a number is an orphan, as no caller can stop it by itself.
    /// </summary>
    [Theory]
    [InlineData(AutoDisposeType.None, false, false, true)]
    [InlineData(AutoDisposeType.Managed, true, false, false)]
    [InlineData(AutoDisposeType.OnlyDispose, false, true, true)]
    [InlineData(AutoDisposeType.ManagedDispose, true, true, false)]
    public void Whoever_looks_after_an_effect_ends_it(AutoDisposeType kind, bool hasNumber, bool endsItself, bool isOrphan)
    {
        Effects.CreateEffectPool("sparks", Sparks(), 0, NotEnoughMode.Increase);
        int index = Effects.Play("sparks", default, autoDispose: kind);
        Assert.Equal(hasNumber, index >= 0);
        Step(0.45);
        Assert.Equal(1, Effects.CountPlaying("sparks"));
        Step(0.2);
        Assert.Equal(endsItself ? 0 : 1, Effects.CountPlaying("sparks"));
        // A number lapses when its effect ends by itself: with ManagedDispose it was valid at
        // first and isn't any more.
        Assert.Equal(hasNumber && !endsItself, Effects.IsManagedEffect(index));

        index = Effects.Play("sparks", default, autoDispose: kind);
        // The sweep of orphans must spare effects that have a number; StopAllEffect below takes
        // those too.
        Effects.StopAllOrphanEffect();
        Assert.Equal(!isOrphan, Effects.IsManagedEffect(index));
        Effects.StopAllEffect();
        Assert.Equal(0, Effects.CountPlaying("sparks"));
        Assert.False(Effects.IsManagedEffect(index));
    }

    [Theory]
    [InlineData(NotEnoughMode.NotCreate, false, true, 1)]
    [InlineData(NotEnoughMode.Increase, true, true, 2)]
    [InlineData(NotEnoughMode.ReleaseMostOld, true, false, 1)]
    public void A_short_pool_helps_itself_as_told_to(NotEnoughMode mode, bool plays, bool firstGoesOn, int copies)
    {
        // The pool holds one copy, so the second play finds it empty. NotCreate refuses, Increase
        // makes a second copy, and ReleaseMostOld takes the copy from the first player, whose
        // number lapses.
        Effects.CreateEffectPool("sparks", Sparks(), 1, mode);
        int first = Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed);
        int second = Effects.Play("sparks", Vector3.UnitX, autoDispose: AutoDisposeType.Managed);
        Assert.Equal((plays, firstGoesOn, copies), (Effects.IsManagedEffect(second), Effects.IsManagedEffect(first),
            Effects.CountPlaying("sparks")));

        Effects.Stop(first); // a number that was taken away does no harm to the new player
        Assert.Equal(plays, Effects.IsManagedEffect(second));
    }

    [Fact]
    public void An_effect_goes_on_when_neither_the_menu_nor_its_player_holds_it()
    {
        Effects.CreateEffectPool("sparks", Sparks(loops: true), 1, NotEnoughMode.Increase);
        Effects.CreateEffectPool("mark", Sparks(loops: true), 1, NotEnoughMode.Increase);
        // The mark is played and paused just like the sparks, so that the exclusion is the one
        // difference between them.
        Effects.RegistPauseExclusion("mark");
        int index = Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed),
            mark = Effects.Play("mark", default, autoDispose: AutoDisposeType.Managed);
        var (sparks, free) = (LightsOf(Playing.Single(effect => effect.Name == "sparks")),
            LightsOf(Playing.Single(effect => effect.Name == "mark")));

        // From row to row just one of the two holds changes, and the round is made in both
        // directions. So letting go of one hold while the other remains must not set the effect
        // going: it runs when both are off.
        foreach (var (menu, player, goesOn) in new[] { (false, false, true), (true, false, false), (true, true, false),
            (false, true, false), (false, false, true), (false, true, false), (true, true, false), (true, false, false),
            (false, false, true) })
        {
            // Released first and taken again if the row wants it, so that the menu's hold is as
            // the row says whatever the row before left.
            PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
            if (menu)
                PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
            Effects.Pause(index, player);
            Effects.Pause(mark, player);
            // Lets the change of holds take effect before the times are read.
            Game.Step();
            var (before, freeBefore) = (sparks.Time, free.Time);
            Step(0.05);
            Assert.Equal((menu, player, goesOn), (menu, player, sparks.Time > before));
            // The mark runs on in all rows, even where Pause was called with its own number.
            Assert.True(free.Time > freeBefore);
        }
    }

    [Fact]
    public void A_copy_remembers_nothing_of_the_play_before()
    {
        var hero = new SceneObject("hero").Add<BaseObject>();
        // ObjectDisappeared finds the effects of an object by this handle.
        hero.Handle = new HandleManager().CreateHandle();
        Effects.CreateEffectPool("sparks", Sparks(), 1, NotEnoughMode.NotCreate);

        // Sets as much as it can away from the defaults, so that anything left behind shows in the
        // next play.
        int index = Effects.Play("sparks", hero.Object, hero, Vector3.UnitY, scale: new Vector3(3), speed: 2,
            autoDispose: AutoDisposeType.Managed, simulateMode: true, layer: 7);
        var copy = Playing.Single();
        // The sparks have a scale of 2 of their own, which the play's scale multiplies: 2 * 3 = 6.
        // The lights are magnified by the 3 alone.
        Assert.Equal((new Vector3(6), 3f, 7, Vector3.UnitY),
            (copy.Object.LocalScale, LightsOf(copy).Magnification, copy.Object.Layer, copy.Object.Position));
        // The new scale replaces the 3 and isn't applied on top of it: 2 * 0.5 = 1, not 6 * 0.5 =
        // 3.
        Effects.SetScale(index, new Vector3(0.5f));
        Assert.Equal(Vector3.One, copy.Object.LocalScale);
        // The copy goes back to the pool hidden and paused, and the next play has to undo both.
        Effects.SetDraw(index, false);
        Effects.Pause(index, true);
        Effects.Stop(index);

        // With one copy and NotCreate this play can get no other than the used one.
        Effects.Play("sparks", Vector3.UnitX, autoDispose: AutoDisposeType.Managed);
        Assert.Same(copy, Playing.Single());
        Assert.Equal((new Vector3(2), 1f, 0, Vector3.UnitX),
            (copy.Object.LocalScale, LightsOf(copy).Magnification, copy.Object.Layer, copy.Object.Position));
        Assert.True(copy.Object.Get<ParticleSystem>() is { Enabled: true, IsPaused: false, Speed: 1, UsesRealTime: false });
        Effects.ObjectDisappeared(hero.Handle); // it followed him once
        Assert.Equal(1, Effects.CountPlaying("sparks"));
    }

    [Fact]
    public void An_effect_goes_with_the_object_that_it_follows()
    {
        var hero = new SceneObject("hero").Add<BaseObject>();
        hero.Handle = new HandleManager().CreateHandle();
        Effects.CreateEffectPool("sparks", Sparks(), 2, NotEnoughMode.NotCreate);
        int onHero = Effects.Play("sparks", hero.Object, hero, autoDispose: AutoDisposeType.ManagedDispose),
            beside = Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed);

        // Ends the effect that follows the hero and gives its copy back; the one beside him was
        // played without an owner and stays.
        Effects.ObjectDisappeared(hero.Handle);
        Assert.Equal((false, true), (Effects.IsManagedEffect(onHero), Effects.IsManagedEffect(beside)));

        onHero = Effects.Play("sparks", hero.Object, hero, autoDispose: AutoDisposeType.Managed);
        // This time the object dies without notice, and the copy that follows it dies too instead
        // of going back to the pool.
        hero.Object.Destroy();
        Game.Step();
        Assert.False(Effects.IsManagedEffect(onHero), "the copy died with him");
        Assert.Equal(PlayFailCodeCommonError, Effects.Play("sparks", hero.Object, hero, autoDispose: AutoDisposeType.Managed));
        // The pool may hold two and mustn't grow. One is still lent to the effect beside, so this
        // play succeeds because the dead copy is replaced.
        Assert.True(Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed) >= 0, "the pool has made another");
        Effects.StopAllEffect();
        Assert.Empty(Playing);
    }

    [Fact]
    public void Effects_may_live_on_while_the_game_stands_still()
    {
        Effects.CreateEffectPool("sparks", Sparks(), 1, NotEnoughMode.Increase);
        Effects.CreateEffectPool("trail", Sparks(loops: true), 1, NotEnoughMode.Increase);
        // Game time stands still from here on, and just the effects played with simulateMode get
        // older.
        Clock.Scale = 0;
        int waits = Effects.Play("sparks", default, autoDispose: AutoDisposeType.ManagedDispose),
            lives = Effects.Play("sparks", default, autoDispose: AutoDisposeType.ManagedDispose, simulateMode: true);
        int trail = Effects.Play("trail", default, autoDispose: AutoDisposeType.Managed, simulateMode: true);
        Step(0.5);
        Assert.Equal([0, 0.5f, 0.5f], Playing.Select(effect => MathF.Round(LightsOf(effect).Time, 2)).Order());
        // A stop with a time runs by the clock of its effect. The trail has 0.3 seconds left: it
        // is there after 0.2 and gone after 0.35. Meanwhile the other living effect reaches 0.7
        // and ends by itself.
        Effects.Stop(trail, 0.3f);
        Step(0.2);
        Assert.Equal((true, false, true), (Effects.IsManagedEffect(waits), Effects.IsManagedEffect(lives), Effects.IsManagedEffect(trail)));
        Step(0.15);
        Assert.False(Effects.IsManagedEffect(trail));

        // This one follows game time, so its 0.3 seconds don't begin to run out until the scale is
        // 1 again.
        Effects.Stop(waits, 0.3f);
        Step(0.5);
        Assert.True(Effects.IsManagedEffect(waits));
        Clock.Scale = 1;
        Step(0.35);
        Assert.False(Effects.IsManagedEffect(waits));
    }

    [Fact]
    public void The_way_to_the_title_forgets_all_effects_and_the_next_game_plays_its_own()
    {
        Effects.CreateEffectPool("sparks", Sparks(), 1, NotEnoughMode.Increase);
        int index = Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed);
        // Leaves a stop under way, which Destroy has to forget along with the effect and its pool.
        Effects.Stop(index, 1);
        Effects.Destroy();
        Game.Step();
        Assert.Empty(Playing);
        Assert.Equal(PlayFailCodeCommonError, Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed));
        Assert.Single(TakeErrors(), error => error.Contains("missing effect: sparks"));

        var other = Sparks();
        // Differs from the 2 of the first sparks, so a copy left from the old pool would show by
        // its scale.
        other.LocalScale = new Vector3(5);
        Effects.CreateEffectPool("sparks", other, 1, NotEnoughMode.Increase);
        // The old number must not come up again here, or whoever still holds it would reach an
        // effect of the new game.
        Assert.NotEqual(index, Effects.Play("sparks", default, autoDispose: AutoDisposeType.Managed));
        Assert.Equal(new Vector3(5), Playing.Single().Object.LocalScale);
    }
}
