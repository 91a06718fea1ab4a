/*
 * Runs the towers' requests as coroutines that raise requestError before asking and lift it only
 * after success, so a caller yields one to its end and then reads the flag. Plain questions go
 * through Ask, which hands a good answer to a callback that fills the manager's state. The two
 * card requests read the status themselves, to tell the player why no cards came. Tower, stage,
 * team and floor must be set before cards are dealt.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>What the towers' screens ask the server; <see cref="requestError"/> tells them whether it went well.</summary>
public partial class VorlanDungeonManager
{
    const string Ok = "Client_Mes_OK", CloseLabel = "DUNGEON_DIALOG_CLOSE", NoCards = "ERROR_TEXT_00000011";

    /// <summary>What the player is told when no cards are dealt. Other statuses speak for themselves, with their code.</summary>
    static readonly Dictionary<Status, string> refusals = new()
    {
        [Status.E_TIME_OUT] = "ERROR_TEXT_00600001",
        [Status.E_ADD_LIMIT] = "ERROR_TEXT_00600014",
        [Status.E_MIND_ADD_LIMIT] = "ERROR_TEXT_00600010",
        [Status.E_DUNGEON_LACK_MENTALITY] = "DUNGEON_DIALOG_004",
    };

    static CommonUIManager Common => CommonUIManager.Instance;

    /// <summary>
    /// Nothing is sent until the coroutine runs. A failed answer skips the callback, so the earlier
    /// lists stay as they were.
    /// </summary>
    IEnumerator Ask<T>(RequestParam<T> request, Action<T> then) where T : ResponseParamBase, new()
    {
        requestError = true;
        var reply = Api.Ask(request);
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        requestError = false;
        then(reply.Param);
    }

    /// <param name="selectedDungeonInfoMake">The chosen tower is looked for in the new list.</param>
    public IEnumerator RequestDungeonList(bool selectedDungeonInfoMake) => Ask(new DungeonListRequest(), reply =>
    {
        dungeonList = reply.dungeonList;
        // Floor 0 counts as being inside, a negative floor doesn't; with no such tower this
        // becomes null.
        playedDungeonInfo = dungeonList.Find(static dungeon => dungeon.floorNum >= 0);
        if (selectedDungeonInfoMake)
            SetSelectedDungeonInfo();
    });

    public IEnumerator RequestDungeonStageList()
    {
        requestError = true;
        // Without a chosen tower Ask never runs, so the flag raised above stands and nothing is
        // sent.
        if (selectedDungeonInfo is { } dungeon)
            yield return Ask(new DungeonStageListRequest { dungeonId = dungeon.dungeonId }, reply =>
            {
                // The chosen stage and team still come from the old lists until SelectStage and
                // FindTeam run again.
                selectedStageList = reply.stageList;
                playedFloorNum = reply.floorNum;
                teamList = reply.teamInfoList;
            });
    }

    public IEnumerator RequestEarnReward()
    {
        rewardItemList = []; // not those of the last way
        yield return Ask(new DungeonEarnRewardRequest(), reply => rewardItemList = reply.rewardItemList);
    }

    /// <summary>Whoever shows souls and spirit hears of the answer.</summary>
    public IEnumerator RequestUserInfo() => Ask(new UserInfoRequest(), static _ => { });

    /// <summary>Deals the cards for the chosen stage.</summary>
    public IEnumerator RequestTarotSelect()
    {
        requestError = true;
        // Floor 0 passes and -1 stops here, with nothing sent and the error left set; Enter lifts
        // -1 to 0.
        if (selectedDungeonInfo is not { } dungeon || selectedStageInfo is not { } stage || selectedTeamInfo is not { } team
            || playedFloorNum < 0)
            yield break;
        var reply = Api.Ask(new DungeonTarotSelectRequest
        {
            stageId = stage.stageId, dungeonId = dungeon.dungeonId, floorNum = playedFloorNum, teamNo = team.teamNum,
        });
        yield return reply;
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
            Refuse(reply.Status);
        else if (reply.Param.selectTarotList.Count == 0)
            TellNoCards();
        else
        {
            selectTarotList = reply.Param.selectTarotList;
            usedTarotList = reply.Param.usedTarotList;
            requestError = false;
        }
    }

    public static void TellNoCards() => Common.OpenTextBox(MultiWindowUIController.Type.Single, NoCards, Ok, "", GoHome);

    /// <summary>
    /// A status in the table is shown as E_OK with its own text: E_ADD_LIMIT gives
    /// ERROR_TEXT_00600014. One that isn't leaves label null, so GetErrorTextLabel supplies the
    /// text and the status goes along. E_TIME_OUT alone passes GoHome.
    /// </summary>
    static void Refuse(Status status)
    {
        bool isKnown = refusals.TryGetValue(status, out string? label);
        Common.OpenTextBox(MultiWindowUIController.Type.Single, isKnown ? Status.E_OK : status, label ?? GetErrorTextLabel(status), Ok, "",
            status == Status.E_TIME_OUT ? GoHome : null);
    }

    static void GoHome(bool _) => LoadingManager.Instance.JumpLoad(ScneType.Mypage);

    /// <summary>Other cards, for some spirit. If there are none, the old ones stay.</summary>
    public IEnumerator RequestTarotFlip()
    {
        requestError = true;
        var reply = Api.Ask(new DungeonTarotFlipRequest());
        yield return reply;
        if (!reply.IsOk)
            yield break;
        // Tested before Succeeded, because Refuse would show the same text with the OK label.
        if (reply.Status == Status.E_DUNGEON_LACK_MENTALITY)
            Common.OpenTextBox(MultiWindowUIController.Type.Single, "DUNGEON_DIALOG_004", CloseLabel);
        else if (!reply.Succeeded || reply.Param.selectTarotList.Count == 0)
            Refuse(reply.Status);
        else
        {
            selectTarotList = reply.Param.selectTarotList;
            // This request raises requestError again and decides it: the flag falls only once the
            // user info has come too, while the new cards stay either way.
            yield return RequestUserInfo();
        }
    }
}
