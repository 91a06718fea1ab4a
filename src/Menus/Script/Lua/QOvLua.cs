using GwSystem.GwScript;
using static Qov.ScriptUICommand;

namespace Qov;

/// <summary>
/// Everything through which a story acts on the game. Nothing here waits: a script that must wait suspends itself after the call, and
/// its function <c>waitRelease</c> resumes it.
/// </summary>
public static partial class QOvLua
{
    static GameScriptManager Scripts => GameScriptManager.Instance;
    static GameScriptSound Sound => Scripts.Sound;

    /// <summary>What to call, as <c>qov:bg("hall", "", 0)</c>.</summary>
    public static readonly IReadOnlyDictionary<string, LuaMethod> Methods = new Dictionary<string, LuaMethod>
    {
        // Pictures and effects
        ["bg"] = Tell(ShowBG, "s1 s2 f1"), // picture, animation, seconds
        ["bg_off"] = Tell(DeleteBG),
        ["ci"] = Tell(ShowCut, "s1 s2 b1"), // picture, trigger, is it large
        ["chr_ci"] = Tell(ShowChrCut, "s1 s2"),
        ["ef"] = Tell(ShowScreenEffect, "s1 f1 f2 f3 i1"), // effect, seconds, x, y, anchor 1 to 3
        ["sh"] = Tell(ShakeScreen, "f1 f2 f3"), // up and down, sideways, seconds
        ["fade"] = Wait(Fade, "s1 s2"), // "white" or "black", "In" covers the screen, "Out" uncovers it; a last digit chooses the time
        ["place"] = Tell(ShowPlaceName, "s1 f1"),
        ["xaru_effect_mind"] = new("b1", ShowEffectMind),

        // Characters, each known by its statue and its model
        ["chr"] = Wait(ShowChr, "s1 s2 i1 i2 s3 f1"), // pose, place 1 to 6, how it comes, seconds
        ["chr_off"] = Tell(HideChr, "s1 s2 s3 f1"),
        ["chrpos"] = Tell(AjustChrPos, "s1 s2 f1 f2 f3"),
        ["chrrot"] = Tell(AjustChrRot, "s1 s2 f1 f2 f3"),
        ["chract"] = Tell(ChangeChrAct, "s1 s2 i1"),
        ["chr_ef"] = Tell(ShowChrEffect, "s1 s2 s3"),
        ["chr_ef_off"] = Tell(HideChrEffect, "s1 s2 s3"),
        ["moji_ef"] = Tell(ShowMojiEffect, "s1 s2 s3 f1 f2 i1"),
        ["moji_ef_off"] = Tell(HideMojiEffect, "s1 s2 s3"),
        ["chr_color"] = Tell(ColorChr, "s1 s2 s3"),
        ["chr_anim_speed"] = Tell(ChrAnimSpeed, "s1 s2 f1"),
        ["chr_def_pos"] = Tell(UpdateChrDefPos, "i1 f1 f2 f3 f4 f5 f6"),

        // Texts
        ["ui"] = Tell(SwitchUI, "b1"),
        ["play_text"] = Tell(ShowText, "s1 i1"), // the speaker's label, the line
        ["close_text"] = Tell(CloseText),
        ["txsh"] = Tell(ShakeTextBox, "f1 f2 f3"),
        ["choice"] = Wait(ShowChoice, "i1 i2 | i3"), // lines to choose from
        ["chosen"] = new("", _ => Scripts.Chosen), // 1 for the first

        // Waits
        ["wait"] = new("f1", data => Scripts.Wait(data.floatingParam1), true),
        ["wait_touch"] = Wait(WaitTouch),
        ["wait_button"] = Wait(WaitButton, "s1"),
        ["wait_start_scene"] = Wait(WaitStartScene, "s1"),
        ["wait_load_scene"] = Wait(WaitLoadScene),
        ["wait_end_scene"] = Wait(WaitEndScene, "s1"),
        ["wait_appreview_window"] = new("s1 s2 s3", data => Post(WaitOpenDialog, data with { func1 = OpenReview }), true),
        ["mask_show"] = Tell(ShowMask, "s1"),
        ["mask_hide"] = Tell(HideMask, "s1"),
        ["skip_on"] = Tell(SkipOn),
        ["skip_off"] = Tell(SkipOff),

        // Sound
        // cue, volume to 100, seconds
        ["play_bgm"] = new("s1 i1 f1", data => Sound.PlayBGM(data.strParam1, data.integerParam1, data.floatingParam1)),
        ["play_se"] = new("s1 i1", data => Sound.PlaySE(data.strParam1, data.integerParam1)),
        ["play_voice"] = new("s1 i1", data =>
        {
            Sound.StopAllVoice();
            Sound.PlayVoice(data.strParam1, data.integerParam1);
        }),

        // The running battle
        ["camera_reset"] = new("", ResetCamera),
        ["active_maproot"] = new("b1", static data => RunningBattle.Current.ShowMap(data.boolParam1)),
        ["active_chararoot"] = new("b1", static data => RunningBattle.Current.ShowCharacters(data.boolParam1)),
        ["reversal_gauge"] = new("i1", static data => RunningBattle.Current.SetReversalGauge(data.integerParam1)),
        ["active_gauge_player_all"] = new("i1", static data => RunningBattle.Current.SetPlayerGauges(data.integerParam1)),
        ["buff_player_all"] = new("s1", static data => RunningBattle.Current.BuffPlayers(data.strParam1)),
        ["affect_player_all"] = new("s1 i1", static data => RunningBattle.Current.AffectPlayers(data.strParam1, data.integerParam1)),

        // The way on
        ["end_script"] = new("", _ => { LuaStateManager.Instance.IsFinish = true; }),
        // without the film, without the title
        ["goto_init"] = new("i1 i2", data => Leave(GoToInit(data.integerParam1 + data.integerParam2))),
        ["goto_home"] = new("", _ => Leave(GoToHome())),
        // stage, then team, invincible, no finish, no result, hints and their interval
        ["goto_vorlan"] = new("s1 | s2 i1 i2 i3 s3 f1", GoToQuest),
        ["goto_gasha"] = new("i1 i2", data => Leave(GoToGasha(data.integerParam1, data.integerParam2))),
        ["use_dummy_support"] = new("", _ => { VorlanQuestSceneManager.Instance.OfferStandIns(); }),
        ["use_vorlan_campaign_skip"] = new("", _ => { VorlanQuestSceneManager.Instance.LeaveOutCampaign(); }),
        ["gasha_mode"] = new("s1", data => GashaSceneManager.Instance.gashaCategoryId = GashaMode(data.strParam1)),
        ["name_input"] = new("", AskName),

        // Understood and without effect
        ["bgc"] = Nothing("s1 s2 f1 f2"),
        ["ci_mask"] = Nothing("b1"),
        ["link"] = Nothing(""),
        ["font"] = Nothing("i1 s1 b1"),
        ["load_chr_voice"] = Nothing("s1"), // the screen finds these calls in the source and loads the voices first
    };

    public static IEnumerable<KeyValuePair<string, LuaSandbox.Method>> Bind() =>
        Methods.Select(static pair => KeyValuePair.Create(pair.Key, pair.Value.Bind()));

    static LuaMethod Tell(ScriptUICommand command, string parameters = "") => new(parameters, data => Post(command, data));

    static LuaMethod Wait(ScriptUICommand command, string parameters = "") => new(parameters, data => Post(command, data), true);

    static LuaMethod Nothing(string parameters) => new(parameters, static _ => { });

    static void Post(ScriptUICommand command, ScriptUICommandData data) => Scripts.scriptUICommandMessageManager.PushEvent(command, data);
}
