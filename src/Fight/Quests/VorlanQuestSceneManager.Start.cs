/*
 * Takes the player from the chosen stage and team into the battle. StartVorlanQuest with a
 * supporter builds the request from the current Choice, and RequestStartVorlanQuest completes it
 * and waits for the server. A refusal ends in a text box; a success replaces Choice with the
 * server's session and calls back, which starts StartVorlanQuestWithScript. That plays the stage's
 * story and then calls the other StartVorlanQuest, which launches the battle from Choice.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>From the press on "start" to the battle.</summary>
public partial class VorlanQuestSceneManager
{
    const string Ok = "Client_Mes_OK";

    /// <summary>What the player is told when the server says no. Other statuses speak for themselves, with their code.</summary>
    static readonly Dictionary<Status, string?> refusals = new()
    {
        [Status.E_TIME_OUT] = "ERROR_TEXT_00600001",
        [Status.E_ADD_LIMIT] = "ERROR_TEXT_00600014",
        [Status.E_STAMINA_LACK] = null,
        [Status.E_ADD_VM_LIMIT] = "ERROR_TEXT_00600011",
        [Status.E_ADD_FP_LIMIT] = "ERROR_TEXT_00600012",
        [Status.E_ADD_STONE_LIMIT] = "ERROR_TEXT_00600013",
        [Status.E_VORLAL_NOT_START] = null,
        [Status.E_VORLAL_UNMATCH_CAMPAIGN] = null,
        [Status.E_MIND_ADD_LIMIT] = "ERROR_TEXT_00600010",
    };

    /// <summary>The stage and the team are chosen: asks the server, then goes on without the screen that asked.</summary>
    public IEnumerator StartVorlanQuest(SupportUserInfo? support)
    {
        // Raised before asking, because a start that fails never reaches the callback, the one
        // place here that lowers it.
        vorlanQuestError = true;
        ForgetInterruptedBattles();
        var request = new VorlanStartRequest
        {
            stageId = selectedStageInfo?.stageId ?? "",
            teamNo = selectedTeamInfo?.teamNum ?? 0,
            supportId = support?.id ?? "",
            campaignSkipFlg = useCampaignSkip,
            tarotInfo = GetSelectTarotInfo() is { } card ? new() { tarotId = card.tarotId, tarotPosition = card.position } : null,
            dungeonStartFlg = dungeonStartFlg,
            dungeonId = dungeonId,
            floorNum = floorNum,
        };
        yield return RequestStartVorlanQuest(request, () =>
        {
            vorlanQuestError = false;
            SendStartStatistics();
            CommonUIManager.Instance.StartStepRoutine(StartVorlanQuestWithScript(new()));
        });
    }

    public static void ForgetInterruptedBattles()
    {
        SaveDataManager.Instance.DeleteBattleBackup();
        SaveDataManager.Instance.DeleteDTBattleBackup();
    }

    /// <summary>Adds what the chosen chapter and stage say, and takes what the server starts.</summary>
    public IEnumerator RequestStartVorlanQuest(VorlanStartRequest request, Action started)
    {
        var stage = selectedStageInfo;
        request.staminaCoefficientList = stage?.staminaCoefficientList;
        request.expCoefficientList = stage?.expCoefficientList;
        request.goldCoefficientList = stage?.goldCoefficientList;
        request.stageType = selectedChapterInfo?.stageType ?? BattleType.DTBattle;
        // Only an empty id is filled in from the stage; one that the caller has set stays.
        if (request.presetTeamId == "")
            request.presetTeamId = stage?.presetTeamId ?? "";
        var reply = Api.Ask(request);
        yield return reply;
        // Without IsOk the routine ends with no message from here, while an answer that didn't
        // succeed has its status told by Refuse. Neither calls started.
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            Refuse(reply.Status);
            yield break;
        }
        // Must come before started(), whose story and battle read stage, team and areas from the
        // Choice that this replaces.
        Take(reply.Param, reply.Param.seed);
        started();
    }

    static void Refuse(Status status)
    {
        Action<bool>? then = status == Status.E_TIME_OUT ? static _ => LoadingManager.Instance.JumpLoad(ScneType.Mypage) : null;
        // Being listed and having a label are two things. E_ADD_LIMIT shows its own label with
        // E_OK; E_STAMINA_LACK is listed with null, so its text comes from GetErrorTextLabel,
        // still with E_OK; an unlisted status uses GetErrorTextLabel too, but is passed on itself.
        bool isKnown = refusals.TryGetValue(status, out string? label);
        var shown = isKnown ? Status.E_OK : status;
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, shown, label ?? GetErrorTextLabel(status), Ok, "", then);
    }

    /// <summary>First what the stage has to tell, then its battle.</summary>
    public IEnumerator StartVorlanQuestWithScript(BattleSettings settings)
    {
        // Without a stage or a story the id is empty, and the battle then starts with fromScript
        // false.
        string story = selectedStageInfo?.startTalkId ?? "";
        yield return Stories.Play(story, changeScene: true);
        StartVorlanQuest(fromScript: story != "", settings);
    }

    /// <summary>Goes into the battle of the chosen stage.</summary>
    public void StartVorlanQuest(bool fromScript, BattleSettings settings)
    {
        // Without a team or areas nothing happens: history and Choice stay as they were.
        if (selectedTeamInfo is null || selectedAreaInfoList.Count == 0)
            return;
        HistoryManager.Instance.ClearAllHistory();
        // Has to precede RunningBattle.Of, since CurrentBattleType is read out of Choice. Without
        // a chapter it is DTBattle.
        Choice = Choice with
        {
            battleSettings = settings,
            CurrentBattleType = selectedChapterInfo?.stageType ?? BattleType.DTBattle,
            CurrentBattleMode = BattleMode.Vorlan,
        };
        RunningBattle.Of(CurrentBattleType).StartQuest(fromScript);
    }
}
