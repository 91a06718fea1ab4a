/*
 * Leads the player between quests, raid battles and the result screen. After a battle,
 * ToRaidBattleResult waits for the battle to be disposed, chooses the guest and runs the entrance,
 * which ends by calling for the gifts. OnStartRequestRaidBattle asks the server for the next
 * battle and either enters it or tells why not. The static wonStage links these steps: it is set
 * when a guest is discovered, cleared when one is opened from the quests, and read by Leave.
 */
using System.Collections;
using GwSystem.GwUI;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>The ways to a guest and away from him: after a quest, into a battle, back to its result.</summary>
public static class RaidWay
{
    public const int DamageMusic = 307;
    public const string ResultScene = "RaidBattleResultUI";
    const int discoveryMusic = 305;
    const string cut = "RaidStartsCutINUI";

    /// <summary>The stage at whose end somebody has appeared: from there the player goes on later.</summary>
    static StageInfo? wonStage;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;

    /// <summary>Somebody has appeared at a quest's end.</summary>
    public static bool HasOccurredRaidBattle(VorlanEndResponse? end) => end?.raidStageInfo is { IsValid: true };

    /// <summary>When the battle has gone, its result takes the place.</summary>
    public static void ToRaidBattleResult(RaidBattleResultUIController.Mode mode, RaidStageInfo? stage, RaidBossInfo? boss) =>
        dtbattle.BattleProxy.SetDisposeEndCallbackFunc(() =>
        {
            // Taken before Choose puts the raid stage in its place. A damage result leaves it
            // alone, so the way back to the quest survives battles with the guest.
            if (mode == RaidBattleResultUIController.Mode.DiscoveryResult)
                wonStage = Quest.selectedStageInfo;
            Choose(stage, boss);
            Common.StartStepRoutine(AppearRaidBattleCut(mode));
        });

    /// <summary>From the quests to a guest who is still there.</summary>
    public static void Open(RaidBoss raid)
    {
        // Otherwise Leave could land at a stage won earlier, which has nothing to do with this
        // guest.
        wonStage = null;
        Quest.ChooseRaid(raid.raidStageInfo, raid.raidBossInfo); // the category stays: it is where the player goes back to
        RaidBattleResultUIController.mode = RaidBattleResultUIController.Mode.DiscoveryResult;
        LoadingManager.Instance.StartAddSceneLoad(ResultScene, LoadUIController.LoadType.Blank);
    }

    static void Choose(RaidStageInfo? stage, RaidBossInfo? boss)
    {
        // Without a stage the category falls back to 0.
        Quest.ChooseCategory((VorlanCategoryType)(stage?.category ?? 0));
        Quest.ChooseRaid(stage, boss);
    }

    /// <summary>Whoever came from the quests goes back to them, others to where the stage was.</summary>
    public static void Leave()
    {
        // Checked in this order: quest selection screens go back through the history, then a
        // remembered stage is chosen again and landed on, and what remains goes to the list of
        // guests.
        if (GameSceneSetManager.Instance.CurrentSceneType is ScneType.VorlanQuestCategorySelect or ScneType.VorlanQuestChapterSelectEvent)
            HistoryManager.Instance.ExecBack();
        else if (wonStage is not null)
        {
            Quest.ChooseStage(wonStage);
            Quest.LandAfterVictory();
        }
        else
            Quest.GoToRaidbossListScene();
    }

    static IEnumerator AppearRaidBattleCut(RaidBattleResultUIController.Mode mode)
    {
        bool isNew = mode == RaidBattleResultUIController.Mode.DiscoveryResult;
        // Must be set before the result scene is added, since that screen reads it when it opens.
        RaidBattleResultUIController.mode = mode;
        GameSoundUtil.PlayBGM(isNew ? discoveryMusic : DamageMusic);
        GameSceneSetManager.Instance.AddScene(ResultScene);
        if (isNew)
            GameSceneSetManager.Instance.AddScene(cut);
        // Buttons stay locked from loading until the entrance is over. The lock goes by the name
        // of the cut, even for a damage result, which adds no cut, and must be released by the
        // same name.
        UIManager.LockButtonTouch(cut);
        try
        {
            yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync(), "the guest");
            yield return Wipe.Open();
            // Ends at once after a battle with a known guest, as no cut was added.
            yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(cut), "the guest's entrance");
        }
        finally
        {
            // In a finally block, so that an error during the waits doesn't leave the buttons
            // locked.
            UIManager.ReleaseButtonTouch(cut);
        }
        // Comes last, so that the gift windows don't open underneath the entrance. The result
        // screen has registered for it by then.
        Common.PushEvent(UIEventType.RaidBattleResultItemPopupStart);
    }

    /// <summary>From the result, or from the quests, into the next battle.</summary>
    public static IEnumerator OnStartRequestRaidBattle(RaidStageInfo stage, RaidBattleSallyMode sallyMode, PayType payType)
    {
        var reply = Api.Ask(new RaidStartRequest
        {
            stageId = stage.stageId,
            raidStageUid = stage.raidStageUid,
            teamNo = Quest.selectedTeamInfo?.teamNum ?? 0,
            sallyStatus = sallyMode,
            payType = payType,
        });
        yield return reply;
        // Ends without a message, and the screen stays as it was.
        if (!reply.IsOk)
            yield break;
        // A label means the server has refused: the player reads it, the result scene is removed
        // and the list of guests opens. Null lets the battle start.
        if (LabelOf(reply) is { } told)
        {
            yield return Tell(told);
            GameSceneSetManager.Instance.DeleteSceneSet(ResultScene);
            Quest.GoToRaidbossListScene();
            yield break;
        }
        Quest.StartRaidBattle(reply.Param, sallyMode);
        // The result scene is removed only once loading is under way.
        yield return Wait.Until(static () => LoadingManager.Instance.IsLoading, "the way into the battle");
        GameSceneSetManager.Instance.DeleteSceneSet(ResultScene);
    }

    /// <summary>
    /// Null comes only from E_OK together with Enable. E_OK alone isn't enough: with Defeated it
    /// gives RAID_MES_30_003, as somebody else may have beaten the guest meanwhile.
    /// </summary>
    static string? LabelOf(ResponseInfo<RaidStartResponse> reply) => reply.Status switch
    {
        Status.E_OK => reply.Param.enableRaidStart switch
        {
            RaidStartState.Enable => null,
            RaidStartState.Defeated => "RAID_MES_30_003",
            RaidStartState.Timeout => "RAID_MES_30_004",
            _ => CommonErrorTextLabel,
        },
        Status.E_TIME_OUT => "ERROR_TEXT_00600003",
        Status.E_ADD_LIMIT => "ERROR_TEXT_00600014",
        Status.E_STONE_LACK or Status.E_ITEM_LACK => CommonErrorTextLabel,
        Status.E_ADD_VM_LIMIT => "ERROR_TEXT_00600011",
        Status.E_ADD_FP_LIMIT => "ERROR_TEXT_00600012",
        Status.E_ADD_STONE_LIMIT => "ERROR_TEXT_00600013",
        Status.E_VORLAL_NOT_FIND => "ERROR_TEXT_00600016",
        Status.E_MIND_ADD_LIMIT => "ERROR_TEXT_00600010",
        var other => GetErrorTextLabel(other),
    };

    static IEnumerator Tell(string label)
    {
        Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
        // Returns only when no text box is left, so callers can change the screen right after it.
        yield return Wait.ForPlayer(static () => !Common.HasTextBox, "the player to read");
    }

    public static IEnumerator TellAndLeave(string label)
    {
        yield return Tell(label); // a change of screen would close it unread
        Quest.GoToRaidbossListScene();
    }
}
