using System.Collections;
using Qov.dtbattle;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// What the screens of formation and growth share while the player moves among them: the lists of what he has, the team and the member
/// that he looks at, and copies of his teams that he changes until he saves them.
/// </summary>
public partial class FormationSceneManager : HostedSingleton<FormationSceneManager>
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    public FormationDataBase DataBase { get; } = new();

    // Whose team is looked at

    /// <summary>Teams for the turn-based battle are edited.</summary>
    public bool isDtEditMode { get; set; } = true;

    /// <summary>The battles that the looked-at teams are for.</summary>
    public BattleType EditedBattle => isDtEditMode ? BattleType.DTBattle : BattleType.Battle;

    /// <summary>Teams against players are edited. Quests and PvP see the same switch.</summary>
    public bool isPvPEditMode
    {
        get => Quest.CurrentBattleMode == BattleMode.PVP;
        set => Quest.EditTeamsFor(value ? BattleMode.PVP : BattleMode.Vorlan);
    }

    public TeamType CurrentTeamType => isPvPEditMode ? TeamType.PvP : TeamType.Default;

    /// <summary>
    /// The place among the teams of the edited kind. Past the last one comes the first: that is settled when it is read, as whoever
    /// sends the player here may choose before the teams are known.
    /// </summary>
    public int DefaultSelectedTeamIdx { get => Wrap(field, DataBase.GetTeamListCount(TeamType.Default, isDtEditMode)); set; }

    public int PvPSelectedTeamIdx { get => Wrap(field, DataBase.GetTeamListCount(TeamType.PvP, isDtEditMode)); set; }

    public int SelectedTeamIdx
    {
        get => isPvPEditMode ? PvPSelectedTeamIdx : DefaultSelectedTeamIdx;
        set => _ = isPvPEditMode ? PvPSelectedTeamIdx = value : DefaultSelectedTeamIdx = value;
    }

    /// <summary>The next screen begins with the main team.</summary>
    public bool IsResetTeamIndex { get; set; } = true;

    public TeamStatueRole selectedStatuePositionRole { get; set; }
    public int selectedMindPosition { get; set; }

    public void SetupTeamEditMode(TeamType type, bool dtMode)
    {
        isPvPEditMode = type == TeamType.PvP;
        isDtEditMode = dtMode;
    }

    public void SetDefaultCurrentBattleMode() => Quest.EditTeamsFor(BattleMode.Unknown);

    public TeamInfo? GetSelectedTeamInfo() => DataBase.GetTeamInfo(CurrentTeamType, SelectedTeamIdx, isDtEditMode);
    public PvpTeamInfo? GetPvPTeamInfo(int teamNum) => DataBase.pvpTeamList.Find(team => team.teamNum == teamNum);
    public StatueSetting? GetSelectedStatueSetting() => GetSelectedTeamInfo()?.GetStatueSetting(selectedStatuePositionRole);
    public StatueInfo? GetSelectedStatueInfo() => GetSelectedStatueSetting() is { } member ? member.statueInfo : SimpleSelectedStatueInfo;

    static int Wrap(int index, int count) => count == 0 ? Math.Max(0, index) : GwSystem.GwUtil.MathUtil.Cycle(index, 0, count - 1);

    // What the screens over a team hand to each other

    /// <summary>Of the selected member, while a screen has it.</summary>
    public FormationStatueInfoUIController? statueInfoUIController { get; set; }

    public BaseStatueInfo? detailStatueInfo { get; set; }
    public MindInfo? detailMindInfo { get; set; }

    /// <summary>Minds that are picked for a sale, and how far their list is scrolled, while the player looks one of them up.</summary>
    public List<int> backupSaleSelectList { get; set; } = [];
    public float backupSaleNormalizePosition { get; set; } = 1;

    /// <summary>Forgets the visit. What is being edited stays: its screen clears it.</summary>
    public void Clear()
    {
        if (HostObject.Exists())
            HostComponent.StopRoutines();
        DataBase.Clear();
        DefaultSelectedTeamIdx = 0;
        PvPSelectedTeamIdx = 0;
        IsResetTeamIndex = true;
        selectedStatuePositionRole = TeamStatueRole.None;
        SimpleSelectClear();
        detailStatueInfo = null;
        detailMindInfo = null;
        backupSaleSelectList = [];
        dialogBitFlags = 0;
        isDtEditMode = true;
        CommonUIManager.Instance.TaskClear();
        CommonUIManager.Instance.DestroyPool(forceDestroy: false);
        SetDefaultCurrentBattleMode();
        IsApiError = false;
    }

    // What the server says

    /// <summary>The error screen has been shown in this visit: nothing more is asked.</summary>
    public bool IsApiError { get; private set; }

    /// <summary>Listens to the screens while the player is here.</summary>
    public void sceneEventCallback(GameSceneSetManager.SceneEventType type, string sceneSet) =>
        IsApiError |= type == GameSceneSetManager.SceneEventType.SceneShow && sceneSet == "Error";

    /// <summary>
    /// Asks, tells the player if the server says no, and waits until he has read it. Only a yes is taken in. The result is OK only then, so
    /// that a refused change isn't taken for a saved one.
    /// </summary>
    public IEnumerator Ask<T>(RequestParam<T> request, ResponseResult? result, Action<T> takeIn) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        yield return reply;
        result?.result = reply.Succeeded ? ResponseResult.Result.OK : ResponseResult.Result.Failed;
        if (!reply.IsOk)
            yield break;
        result?.status = reply.Status;
        yield return TellStatus(reply.Status);
        if (reply.Succeeded)
            takeIn(reply.Param);
    }

    /// <summary>The same as <see cref="ShowApiStatusDialog"/>, until the player has read it.</summary>
    public IEnumerator TellStatus(Status status)
    {
        ShowApiStatusDialog(status);
        yield return Wait.ForPlayer(() => !CommonUIManager.Instance.HasTextBox);
    }

    /// <summary>After a no the lists here may be wrong: they are asked for again.</summary>
    public void ShowApiStatusDialog(Status status)
    {
        if (status == Status.E_OK)
            return;
        DataBase.ClearAllCache();
        if (status == Status.E_PVP_TEAM_CANT_CHANGE_BY_INTERVAL)
        {
            dialogBitFlags |= DialogBitFlag.Pvp_IntervalFormationNg; // the screen with the team tells it
            return;
        }
        string label = status == Status.E_ITEM_LACK ? "ERROR_TEXT_00500005" : GetErrorTextLabel(status);
        bool isExpected = status is Status.E_VM_LACK or Status.E_ITEM_LACK or Status.E_MIND_CANT_PROTECT or Status.E_PVP_STATUE_NOT_FIND;
        var shownCode = isExpected ? Status.E_OK : status;
        if (label != "")
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, shownCode, label, "Client_Mes_OK");
    }
}
