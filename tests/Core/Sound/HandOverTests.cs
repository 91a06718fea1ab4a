/*
 * Checks what is heard while the built-in and the downloaded sound packs replace each other, or
 * arrive late. Tests make small packs with Write, bind them with Run and listen with AssertHeard,
 * which knows a cue by the pitch of its tone. Two keys are at work: one scrambles a pack's file
 * name and is set for the whole program with XorCrypt.SetKey, the other belongs to the pack's
 * contents. In outline a test sets the name key, binds, sets up the cues and then plays. The hooks
 * of FirstStart are shared as well, so tests that replace them put them back in a finally block.
 */
using System.Collections;
using GwSystem.GwSecurity;
using GwSystem.GwSound;
using static Qov.SoundCueSheet;

namespace Qov.Tests.Sound;

public class HandOverTests : SoundTest
{
    /// <summary>
    /// The two name keys have to differ, or a pack looked up under the wrong one would still be
    /// found.
    /// </summary>
    const string AppName = "in-app-key", ServedName = "sixteen-letters!";
    const ulong ServedKey = 1234567890123456789;

    /// <summary>The built-in pack, then the downloaded one with its music in packs of their own, then back.</summary>
    [Fact]
    public void TheDownloadedPackTakesOverFromTheBuiltInOne()
    {
        // Sheet gives a cue number its tone and Bank holds the tones: here cue 1 sounds at 600 and
        // cue 11 at 1200. There is no cue 61, which is why WIN_CLOSE gives no valid player below.
        Write(ResourceConst.SoundInAppPath, AppName, ulong.Parse(GameSoundUtil.InAppSoundKey),
            ("in_app_sound.acf", Configuration()), ("inapp1st.acb", Sheet((1, 600, 0), (11, 1200, 0))),
                ("inapp1st.awb", Bank((600, 0), (1200, 0))));
        Write(ResourceConst.SoundCommonPath, ServedName, ServedKey,
            ("sound_config.acf", Configuration()), ("sysresi.acb", Sheet((11, 1200, 0), (61, 1800, 0))),
            ("sysresi.awb", Bank((1200, 0), (1800, 0))),
            ("bgm.acb", Sheet((1, 600, 0), (2, 2400, 0))), ("bgm_TUTORIAL.awb", Bank((600, 0))));
        // The home music's tone lies in the third of the four packs alone, so it is heard only if
        // that one is attached too.
        for (int i = 1; i <= 4; i++)
            Write(ResourceConst.GetBGMAwbFilePath($"bgm_ver{i}"), ServedName, ServedKey,
                ($"bgm_Ver{i}_0.awb", i == 3 ? Bank((2400, 0)) : Bank()));

        // The second round begins with the downloaded pack bound and its music playing, which
        // tests the way back.
        for (int round = 0; round < 2; round++)
        {
            XorCrypt.SetKey(AppName);
            GameSoundUtil.DisposeSoundCueSettings();
            GameSoundUtil.UnBindAllCpk();
            Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true));
            GameSoundUtil.SetupInAppSoundCue();
            GameSoundUtil.PlayBGM((int)bgm.BGM_TITLE);
            GameSoundUtil.PlayResidentSE(sysresi.SELECT);
            Assert.False(GameSoundUtil.PlayResidentSE(sysresi.WIN_CLOSE).Valid);
            AssertHeard(600, 1200);

            XorCrypt.SetKey(ServedName);
            GameSoundUtil.DisposeSoundCueSettings();
            // Both packs are bound under the name "common", so the first has to go before the
            // second comes. Its sounds must have ended by then.
            GameSoundUtil.UnBindCPK("common");
            AssertHeard();
            Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundCommonPath, inApp: false));
            GameSoundUtil.SetupDefaultSoundCue($"{ServedKey}");
            GameSoundUtil.PlayBGM((int)bgm.BGM_MY_PAGE); // its wave bank is still to come
            GameSoundUtil.PlayResidentSE(sysresi.WIN_CLOSE);
            AssertHeard(1800);
            GameSoundUtil.PlayBGM((int)bgm.BGM_TITLE);
            AssertHeard(1800, 600);
            // Attaching the music packs ends the title's music at 600, while the effect at 1800
            // sounds on.
            Run(GameSoundUtil.AttachBgmAwb());
            AssertHeard(1800);
            GameSoundUtil.PlayBGM((int)bgm.BGM_MY_PAGE);
            AssertHeard(1800, 2400);
        }
    }

    /// <summary>
    /// A first start still makes the title's music while the film runs, and perhaps until the player has logged in: then names are
    /// scrambled otherwise.
    /// </summary>
    [Fact]
    public void TheTitlesMusicMayComeLater()
    {
        bool isComing = true;
        FirstStart.IsComing = _ => isComing;
        try
        {
            XorCrypt.SetKey(AppName);
            GameSoundUtil.DisposeSoundCueSettings();
            GameSoundUtil.UnBindAllCpk();
            // No pack has been written yet. As IsComing says that it is on its way, binding and
            // setup go through, and the music asked for next is remembered.
            Run(GameSoundUtil.BindOwnPack());
            GameSoundUtil.SetupInAppSoundCue();
            Assert.Equal(1, GameSoundUtil.GetVolume(SaveDataSystem.SoundCategory.BGM)); // the film sounds
            GameSoundUtil.PlayBGM((int)bgm.BGM_TITLE);
            AssertHeard();
            Write(ResourceConst.SoundInAppPath, AppName, ulong.Parse(GameSoundUtil.InAppSoundKey),
                ("in_app_sound.acf", Configuration()), ("inapp1st.acb", Sheet((1, 600, 0))), ("inapp1st.awb", Bank((600, 0))));
            // The name key changes before the pack is reported as there, so it must still be found
            // under the name made with AppName.
            XorCrypt.SetKey(ServedName);
            isComing = false;
            AssertHeard(600);
        }
        finally
        {
            FirstStart.IsComing = static _ => false;
        }
    }

    /// <summary>Who is at home before its music is made hears it as soon as it comes.</summary>
    [Fact]
    public void HomeMusicMayComeLater()
    {
        bool isSettled = false;
        FirstStart.IsUnderWay = static () => true;
        FirstStart.IsSettled = _ => isSettled;
        try
        {
            XorCrypt.SetKey(ServedName);
            Write(ResourceConst.SoundCommonPath, ServedName, ServedKey, ("sound_config.acf", Configuration()), ("sysresi.acb", Sheet()),
                ("sysresi.awb", Bank()), ("bgm.acb", Sheet((2, 2400, 0))), ("bgm_TUTORIAL.awb", Bank()));
            for (int i = 1; i <= 4; i++)
                Write(ResourceConst.GetBGMAwbFilePath($"bgm_ver{i}"), ServedName, ServedKey,
                    ($"bgm_Ver{i}_0.awb", i == 2 ? Bank((2400, 0)) : Bank()));
            Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundCommonPath, inApp: false));
            GameSoundUtil.SetupDefaultSoundCue($"{ServedKey}");
            // Run demands an end within its limit, so attaching must not wait until the music is
            // settled.
            Run(GameSoundUtil.AttachBgmAwb());
            GameSoundUtil.PlayBGM((int)bgm.BGM_MY_PAGE);
            AssertHeard();
            isSettled = true;
            AssertHeard(2400);

            isSettled = false;
            GameSoundUtil.DisposeSoundCueSettings();
            Run(GameSoundUtil.AttachBgmAwb());
            GameSoundUtil.DisposeSoundCueSettings(); // back to the title, where names are scrambled otherwise
            XorCrypt.SetKey(AppName);
            isSettled = true;
            AssertHeard(); // and nobody looks for music that isn't there
        }
        finally
        {
            FirstStart.IsUnderWay = static () => false;
            FirstStart.IsSettled = static _ => true;
        }
    }

    /// <summary>A screen that sets its toggles makes no noise.</summary>
    [Fact]
    public void AToggleSoundsUnderTheFinger()
    {
        Write(ResourceConst.SoundInAppPath, AppName, ulong.Parse(GameSoundUtil.InAppSoundKey),
            ("in_app_sound.acf", Configuration()), ("inapp1st.acb", Sheet((11, 1200, 0))), ("inapp1st.awb", Bank((1200, 0))));
        XorCrypt.SetKey(AppName);
        Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true));
        GameSoundUtil.SetupInAppSoundCue();
        var item = new SceneObject("switch");
        item.NeedArea().Place(Hang.Center, 100, 100);
        item.Add<TouchArea>();
        var toggle = item.Add<Toggle>();
        item.Add(new ToggleGameEvent { OnSoundCue = sysresi.SELECT });
        item.Begin();
        Game.Step();
        // Set both ways by code, so a sound on either change would be heard. The toggle is off
        // again when the finger comes.
        toggle.IsOn = true;
        toggle.IsOn = false;
        AssertHeard();
        new Player().Tap("switch");
        AssertHeard(1200);
    }

    /// <summary>
    /// The name key is right, so the pack is found and bound; only the key to its contents is
    /// wrong, which comes out when the cues are set up.
    /// </summary>
    [Fact]
    public void APackWithAnotherKeyIsToldAndStaysSilent()
    {
        Write(ResourceConst.SoundCommonPath, ServedName, ServedKey, ("sound_config.acf", Configuration()), ("bgm.acb", Sheet((1, 600, 0))),
            ("bgm_TUTORIAL.awb", Bank((600, 0))));
        XorCrypt.SetKey(ServedName);
        GameSoundUtil.DisposeSoundCueSettings();
        Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundCommonPath, inApp: false));
        GameSoundUtil.SetupDefaultSoundCue("42");
        Assert.False(SoundPlayerManager.Instance.IsPlaying(GameSoundUtil.PlayBGM(1)));
        Assert.Contains(TakeErrors(), error => error.Contains("cue sheet bgm"));
    }

    /// <summary>A story that the player skips may still be fading its music.</summary>
    [Theory]
    [InlineData(0)] // out
    [InlineData(20)] // in, not as loud as a screen's
    public void TheFadeOfAStoryEndsWithItsMusic(int volume)
    {
        Write(ResourceConst.SoundInAppPath, AppName, ulong.Parse(GameSoundUtil.InAppSoundKey), ("in_app_sound.acf", Configuration()),
            ("inapp1st.acb", Sheet((1, 600, 0), (2, 1200, 0))), ("inapp1st.awb", Bank((600, 0), (1200, 0))));
        XorCrypt.SetKey(AppName);
        GameSoundUtil.DisposeSoundCueSettings();
        Run(GameSoundUtil.BindCPK("common", ResourceConst.SoundInAppPath, inApp: true));
        GameSoundUtil.SetupInAppSoundCue();
        var story = GameScriptManager.Instance.Sound;
        story.PlayBGM("1", 100, 0);
        // The same music goes to another volume within a second, and the screen's music cuts in
        // after 0.3. Had the fade gone on with the new music, about 0 or 0.2 would be heard at the
        // end instead of 1.
        story.PlayBGM("1", volume, 1);
        Step(0.3);
        GameSoundUtil.PlayBGM(2);
        Step(1);
        Assert.Equal(1, Hear(1200), 0.1);
    }

    /// <summary>Only the file's name is scrambled, wherever it stands: folders may hold the same word.</summary>
    static void Write(string path, string nameKey, ulong key, params (string, byte[])[] files) =>
        File.WriteAllBytes(Path.Combine(Path.GetDirectoryName(path)!, XorCrypt.FileName(Path.GetFileName(path), nameKey)),
            Pack(key, files));

    /// <summary>
    /// Steps the game until the coroutine is done, and fails if the limit of 5 runs out first.
    /// </summary>
    static void Run(IEnumerator steps)
    {
        var routine = SoundPlayerManager.Instance.HostComponent.Start(steps);
        Assert.True(Game.StepUntil(() => routine.IsDone, 5));
    }

    /// <summary>
    /// Compares the whole set of tones, so one too many fails as well as one missing, and no
    /// arguments mean silence. The order of the arguments does not matter. Each call also moves the
    /// game on by 0.2, which gives tones time to start or end; one counts as heard above half
    /// volume.
    /// </summary>
    void AssertHeard(params int[] tones)
    {
        Step(0.2);
        Assert.Equal(tones.Order(), new[] { 600, 1200, 1800, 2400 }.Where(tone => Hear(tone) > 0.5));
    }
}
