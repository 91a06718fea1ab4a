/*
 * Lets the player choose the minds of one member, within the flow of CarrySelectUIController. Taps
 * go through MindChoice, and Refresh redraws the list, the slots and the room that is left. Two
 * things differ from the assists: a slot can still be locked, and then a tap leads to unlocking
 * it; and a mind may be taken from another member of the team, which Save asks about before it
 * sends anything.
 */
using System.Collections;
using static Qov.FormationSceneManager;

namespace Qov;

/// <summary>The minds of one member.</summary>
public partial class MindSelectUIController : CarrySelectUIController
{
    const string TakesFromOthers = "DTB_Formation_Text_MES_021";

    [Authored] MindSelectUI mindSelectUI;
    [Authored] BaseTextBox equipMindCapacityCurrentText, equipMindCapacityMaxText, mindThumnailCurrentNum, mindThumnailMaxNum;
    [Authored] MindEqipmentUnlockController unlockController;

    readonly MindChoice choice = new(Formation);

    protected override SimpleFormationMode Mode => SimpleFormationMode.MindSelect;
    protected override string RemoveQuestion => "Formation_Massage_12";
    protected override string Hint => Formation.isDtEditMode ? GameConst.HintMindSelectLabel : GameConst.HintOldMindSelectLabel;

    protected override void OnDestroyed()
    {
        // Started on CommonUIManager and not on this component, which is being destroyed and could
        // not see the routine through.
        CommonUIManager.Instance.StartStepRoutine(Formation.OnSaveAllMindNewFlagRelease());
        mindSelectUI.Destroy();
        base.OnDestroyed();
    }

    protected override IEnumerator LoadList() => Owned.SetupMindList();

    protected override void SetupList()
    {
        var setting = Owned.defaultMindSortSetting;
        // Battle, mode and member are given to the list before Initialize fills it.
        mindSelectUI.battleType = Formation.EditedBattle;
        mindSelectUI.SetPvpMode(Formation.isPvPEditMode);
        mindSelectUI.SetTargetStatue(Member?.statueInfo);
        mindSelectUI.Initialize(Owned.mindList, SortUIController.SortSceneType.MindSelect, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.MindThumnail, thumbnail =>
                marks.Mark(thumbnail, mindSelectUI.GetCommonInfo(thumbnail.commonIndex)));
        mindSelectUI.Listen(setting, (mind, isPicked) =>
        {
            choice.TapMind(mind, isPicked);
            Refresh();
        });
        mindThumnailCurrentNum.SetIntegerText(Owned.mindList.Count);
        mindThumnailMaxNum.SetIntegerText(Owned.MindUpperListNum);
    }

    protected override void RefreshList()
    {
        // The state's name completes the label, so every state that can occur needs its own text.
        desk.hintText.SetTextLabel($"Formation_Hint_MindSelect_{Formation.SimpleFormationSelectStateMind}");
        desk.pickedText.SetText(PickedTexts.About(Formation.SimpleSelectedMindInfo, Formation.EditedBattle));
        mindSelectUI.Redraw(isPicked: Formation.SimpleFormationSelectStateMind == SimpleFormationSelectState.Inventory);
    }

    protected override void TapSlot(int seq)
    {
        // A slot without any info counts as locked, just like one that is not open. Refresh is
        // handed over so that the desk can be redrawn from the unlock window, apart from the
        // redraw below.
        if (Owned.mindSeqInfo.GetSeqInfo(seq) is { IsOpen: true })
            choice.TapSlot(Formation.selectedStatuePositionRole, seq);
        else
            unlockController.Open(Refresh);
        Refresh();
    }

    protected override void ShowSlots(EditStatueSetting member)
    {
        SlotPart.ShowRoom(equipMindCapacityCurrentText, equipMindCapacityMaxText, member);
        SlotPart.ShowMinds(desk.slotList, member, isPicked: true);
    }

    protected override bool CarriesAnything(EditStatueSetting member) => member.equipMindList.Exists(static mind => mind.IsValid);
    protected override void TakeAllOff(EditStatueSetting member) => member.RemoveMind();
    protected override void ClearChoice() => choice.Clear();

    protected override IEnumerator Save(TeamInfo team, TeamStatueRole role, EditStatueSetting member, ResponseResult result)
    {
        // Every slot from 1 to MaxEquipMindNum gets an entry, so the whole set is sent and not
        // only what changed.
        var wanted = Enumerable.Range(1, GameConst.MaxEquipMindNum).ToDictionary(static seq => seq, member.MindIn);
        // Looks through the saved team, not the copy: the question is whether another member
        // carries one of the wanted minds there. The member's own place is left out, since keeping
        // a mind takes it from nobody.
        if (team.Places.Any(place => place.role != role && place.member.equipMindList.Exists(mind => wanted.ContainsValue(mind.minduId))))
        {
            bool? takes = null;
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, TakesFromOthers, "Client_Mes_yes", "Client_Mes_no",
                yes => takes = yes);
            yield return Wait.ForPlayer(() => takes is not null);
            // Decide reads this result. Failed keeps the screen and the copy as they are, so after
            // a no the player can go on choosing; None lets the request below settle the outcome.
            result.result = takes == true ? ResponseResult.Result.None : ResponseResult.Result.Failed; // a no stays here
            if (takes != true)
                yield break;
        }
        yield return Formation.SaveEquipMultipleMindsAPI(Formation.CurrentTeamType, team.teamNum, role, wanted, result);
    }
}
