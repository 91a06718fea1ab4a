/*
 * Checks SoundPlayerManager by what can be heard: one player under a string of orders, many at
 * once, players being given back and the limit of one voice in a group. The constructor binds a
 * small pack and adds the cue sheet that the tests play from. Its cue n sounds at n times 600, so
 * the pitch tells which cue plays, and Hear tells how loud it is, with 1 for full volume.
 */
using System.Globalization;
using GwSystem.GwSound;

namespace Qov.Tests.Sound;

public class PlayerTests : SoundTest
{
    static readonly HashString kind = HashString.Create("test");

    readonly CueSheetInfo sheet;

    public PlayerTests()
    {
        // The last number is a tone's length: cue 3 is over after 0.2 seconds, while 0 gives a
        // tone that sounds on.
        File.WriteAllBytes(Path.Combine(folder, "pack"), Pack(0, ("sheet", Sheet((1, 600, 0), (2, 1200, 0), (3, 1800, 0.2))),
            ("bank", Bank((600, 0), (1200, 0), (1800, 0.2))), ("acf", Configuration(1, 1))));
        Players.BindCpk("common", Path.Combine(folder, "pack"), true);
        // Binding is not done at once, and the paths inside the pack are used right below, so this
        // step has to come first.
        Step(0.02);
        Assert.True(Players.IsBindDone);
        Players.RegisterAcf("common", "/acf");
        sheet = Players.AddCueSheet("common", "test", "/sheet", "/bank");
    }

    static SoundPlayerManager Players => SoundPlayerManager.Instance;

    /// <summary>
    /// Each case names the cue that the player reports at the end and the volume heard. Fades are
    /// linear: 0.5 and another 0.1 of a one-second fade leave 0.4, and so do 0.3 and 0.3 with a
    /// pause between.
    /// </summary>
    [Theory]
    [InlineData("play 1, wait 0.1", 1, 1)]
    [InlineData("play 1, fade 1, wait 0.5, play 1, wait 0.1", 1, 0.4)] // the same cue is not started again, and fades on
    [InlineData("play 1, fade 1, wait 1.1, play 1, wait 0.1", 1, 1)] // after the fade it is, at full volume
    [InlineData("play 1, fade 1, wait 0.5, play 2, wait 0.1", 2, 1)] // another one ends the fade
    [InlineData("play 1, fade 1, wait 0.5, volume 0.3, wait 1", 1, 0.3)] // so does a volume
    [InlineData("play 1, fade 1, wait 0.3, pause, wait 1, resume, wait 0.3", 1, 0.4)] // a pause holds it
    [InlineData("play 1, fade 1, wait 0.5, pause, wait 0.1", 1, 0)]
    [InlineData("play 1, freeze, fade 0, wait 0.1, play 2, wait 0.1", 2, 1)] // no time passes, and none is needed
    [InlineData("play 1, freeze, fade 1, wait 2", 1, 1)]
    [InlineData("play 1, wait 0.1, stop, wait 0.1", 0, 0)]
    [InlineData("play 1, wait 0.1, stop, play 1, wait 0.1", 1, 1)]
    [InlineData("play 1, wait 0.1, cut, wait 0.1, play 1, wait 0.1", 1, 0)] // cut off, it still counts as playing its cue
    [InlineData("play 1, BGM 0, wait 0.1", 1, 0)]
    [InlineData("play 1, BGM 0, wait 0.1, BGM 1, wait 0.1", 1, 1)]
    [InlineData("play 1, SE-by-number 0, BGM-by-number 0.5, wait 0.1", 1, 0.5)]
    public void OnePlayerFollowsItsOrders(string orders, int cue, double volume)
    {
        var player = Players.CreateSoundPlayerInfo(sheet, false);
        foreach (string[] order in orders.Split(", ").Select(order => order.Split(' ')))
        {
            // An order without a number gets 0. The invariant culture keeps 0.5 readable where the
            // decimal sign is a comma.
            float value = order.Length > 1 ? float.Parse(order[1], CultureInfo.InvariantCulture) : 0;
            Action run = order[0] switch
            {
                "play" => () => Players.Play(player, (int)value, null, -1, false, kind),
                "wait" => () => Step(value),
                "fade" => () => Players.FadeStop(player, value, false),
                "stop" => () => Players.Stop(player, false),
                "cut" => () => Players.StopWithoutReleaseTime(player, false),
                "pause" => () => Players.Pause(player),
                "resume" => () => Players.Resume(player),
                "volume" => () => Players.SetVolume(player, value),
                "BGM" => () => Players.SetVolume("BGM", value),
                "BGM-by-number" => () => Players.SetVolume(0, value),
                "SE-by-number" => () => Players.SetVolume(1, value),
                "freeze" => () => Clock.Scale = 0,
                _ => throw new ArgumentException(order[0]),
            };
            run();
        }
        // The cue is 0 after a stop but keeps its number after a cut, so a play of the same cue
        // then starts nothing.
        Assert.Equal(cue, Players.GetPlayer(player).playCueId);
        Assert.Equal(volume, Hear(cue * 600), 0.07);
    }

    /// <summary>Two equal blows in one frame sound like two, not like one that is twice as loud; and no crowd is too loud to be played.
    /// </summary>
    [Theory]
    [InlineData(2, 1.41)]
    [InlineData(12, 1.6)]
    public void ManyAtOnceAreNotTooLoud(int count, double volume)
    {
        for (int i = 0; i < count; i++)
            Players.Play(sheet, 1, false, kind);
        Step(0.1);
        // Powers add up, not amplitudes: two give the root of 2, about 1.41. Twelve would give
        // 3.46 but are held to about 1.6.
        Assert.Equal(volume, Hear(600), 0.1);
        // The upper bound is one decibel below 1, about 0.89.
        Assert.InRange(Loudest, 0.5, Math.Pow(10, -1 / 20.0));
    }

    [Fact]
    public void PlayersThatAreDoneWithAreGivenBack()
    {
        // With true a player is given back when its tone ends, with false it stays until its sheet
        // is removed, and lost goes with the object it hangs on. Stop returns false for a player
        // that has been given back, which is how the test finds out.
        var shot = Players.Play(sheet, 3, true, kind);
        var kept = Players.Play(sheet, 3, false, kind);
        var grave = new SceneObject("grave");
        var lost = Players.Play(sheet, 1, false, kind);
        Players.SetParentTransform(lost, grave);
        grave.Destroy();
        Step(0.1);
        Assert.Equal((true, true, false), (Players.IsPlaying(shot), Players.IsPlaying(kept), Players.Stop(lost, false)));
        // Now 0.3 seconds in, the tone of 0.2 is over for both, yet kept can still be stopped.
        Step(0.2);
        Assert.Equal((false, true), (Players.Stop(shot, false), Players.Stop(kept, false)));
        Players.RemoveCueSheet(sheet);
        Assert.False(Players.Stop(kept, false));
    }

    /// <summary>In each group one voice speaks at a time; who was summoned has another group than who summoned it.</summary>
    [Theory]
    [InlineData(SoundVoiceLimitGroup.VLG_BATTLE_BOSS1, SoundVoiceLimitGroup.VLG_BATTLE_SKILL_B1)]
    [InlineData(SoundVoiceLimitGroup.VLG_BATTLE_BOSS_SUP, SoundVoiceLimitGroup.VLG_BATTLE_SKILL_B_SUP)]
    [InlineData(SoundVoiceLimitGroup.VLG_BATTLE_ENEMY, SoundVoiceLimitGroup.VLG_BATTLE_SKILL_ENE)]
    [InlineData(SoundVoiceLimitGroup.VLG_BATTLE_PLAYER3P, SoundVoiceLimitGroup.VLG_BATTLE_SKILL_CHAR3)]
    [InlineData(SoundVoiceLimitGroup.VLG_BATTLE_SUPPORT, SoundVoiceLimitGroup.VLG_BATTLE_SKILL_SUP)]
    [InlineData(SoundVoiceLimitGroup.VLG_QUICK_PLAY_VOICE, SoundVoiceLimitGroup.VLG_NONE)]
    public void SummonedCharactersSpeakInGroupsOfTheirOwn(SoundVoiceLimitGroup owner, SoundVoiceLimitGroup summoned) =>
        Assert.Equal(new StatueCueSheetKey(7, summoned), StatueCueSheetKey.CreateSubStatueCueSheetKey(new(1, owner), 7));

    /// <summary>
    /// The third voice shares group 0 with the first and ends it. Group 1 is left alone, and -1
    /// sets no limit, so two of those sound together.
    /// </summary>
    [Fact]
    public void ANewVoiceOfAGroupEndsTheOldOne()
    {
        SoundPlayerInfo[] voices = [.. new[] { 0, 1, 0, -1, -1 }.Select(group =>
            Players.Play(sheet with { voiceLimitGroup = group }, 1, false, kind))];
        Step(0.1);
        Assert.Equal([false, true, true, true, true], voices.Select(Players.IsPlaying));
    }
}
