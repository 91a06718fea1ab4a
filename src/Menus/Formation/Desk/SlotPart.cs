using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>A slot of a member, for a mind or for an assist: what is in it, and why what is picked can't go there.</summary>
[Authored]
public partial class SlotPart
{
    public BaseImgButtonCallbackEvent button;
    public Animator animator;
    public Animator? lockIconAnimator;
    public BaseTextBox? messageText;
    public SceneObject? mindBonusIcon, pvpEffectIcon, characteristicIcon;

    /// <summary>How often an assist was woken.</summary>
    public BaseTextBox? convergenceText;

    string shown = "";
    bool wasLocked;

    /// <summary>A lock that was there falls off.</summary>
    public void ShowLock(bool isLocked)
    {
        lockIconAnimator?.ResetTriggers();
        lockIconAnimator?.SetTrigger((isLocked, wasLocked) switch
        {
            (true, _) => "Closed",
            (_, true) => "Open",
            _ => "Gone",
        });
        wasLocked = isLocked;
    }

    /// <param name="pool">Where the picture is.</param>
    /// <param name="asset">The picture's name; empty for an empty slot.</param>
    public void Show(ImagePoolType pool, string asset)
    {
        if (asset == shown)
            return;
        if (shown != "")
            CommonUIManager.Instance.RemoveResource(pool, button.Object, shown);
        shown = asset;
        if (asset == "")
            button.RemoveSprite();
        else
            CommonUIManager.Instance.LoadResource(pool, button.Object, asset);
    }

    public void Mark(bool isPicked, MessageType whyNot = MessageType.None)
    {
        animator.ResetTriggers();
        animator.SetTrigger((isPicked, whyNot) switch
        {
            (true, _) => "Select",
            (_, MessageType.None) => "Normal",
            _ => "Disable",
        });
        UIUtil.SetActiveObject(messageText, whyNot != MessageType.None);
        messageText?.SetTextLabel(LabelOf(whyNot));
    }

    void ShowMarks(MindInfo? mind)
    {
        UIUtil.SetActiveObject(mindBonusIcon, mind?.IsBonus(Formation.EditedBattle) == true);
        UIUtil.SetActiveObject(pvpEffectIcon, mind is { IsForPvp: true });
        UIUtil.SetActiveObject(characteristicIcon, mind?.characteristicList.Count > 0);
    }

    // All slots of a member

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    /// <param name="slots">From the first one on.</param>
    /// <param name="member">Whose they are.</param>
    /// <param name="isPicked">The picked slot is his.</param>
    public static void ShowMinds(List<SlotPart> slots, FormationSceneManager.EditStatueSetting member, bool isPicked)
    {
        var choice = new MindChoice(Formation);
        foreach (var (i, slot) in slots.Index())
        {
            int seq = i + 1;
            bool isOpen = Formation.DataBase.mindSeqInfo.GetSeqInfo(seq) is { IsOpen: true };
            slot.ShowLock(!isOpen);
            var mind = member.GetMindIn(seq);
            slot.Show(ImagePoolType.MindThumnail, mind is null ? "" : ResourceConst.GetMindThumnailAssetName(mind.mindId));
            slot.ShowMarks(mind);
            var whyNot = isOpen ? choice.MessageAt(member, seq) : DisableState.None;
            slot.Mark(isPicked && Formation.SimpleFormationMindSelectSeq == seq, MessageOf(whyNot));
        }
    }

    /// <summary>How much a member carries, and how much he can. With the picked mind it may be too much.</summary>
    public static void ShowRoom(BaseTextBox carried, BaseTextBox room, FormationSceneManager.EditStatueSetting member)
    {
        bool isMindPicked = Formation.SimpleFormationSelectStateMind == SimpleFormationSelectState.Inventory;
        var picked = isMindPicked && GameConst.IsEnableEquipMindWithMindType(Formation.SimpleSelectedMindInfo)
            && member.equipMindList.TrueForAll(static mind => mind.minduId != Formation.SimpleSelectedMindInfo!.minduId)
                ? Formation.SimpleSelectedMindInfo : null;
        int cost = member.GetEquipMindCapacity() + (picked?.cost ?? 0);
        int capacity = member.statueInfo?.mindCapacity ?? 0;
        carried.SetIntegerText(cost);
        UIUtil.SetTextColor(carried, cost > capacity ? tooMuch : enough);
        room.SetIntegerText(capacity);
    }

    static readonly Color enough = Color.Parse("#FFF6DC"), tooMuch = Color.Parse("#FF5A4A");

    /// <inheritdoc cref="ShowMinds"/>
    public static void ShowAssists(List<SlotPart> slots, FormationSceneManager.EditStatueSetting member, bool isPicked)
    {
        foreach (var (i, slot) in slots.Index())
        {
            var assist = member.GetAssistIn(i + 1);
            slot.Show(ImagePoolType.StatueThumnail, assist is null ? "" : ResourceConst.GetStatueThumnailAssetName(assist.statueId));
            slot.convergenceText?.SetText(assist?.GetDisplayConvergence() is > 0 and var times ? $"+{times}" : "");
            slot.Mark(isPicked && Formation.SimpleFormationAssistSelectSeq == i + 1);
        }
    }

    /// <summary>The skill of the assist who comes to help in a battle: the one in the first slot of the team's leader.</summary>
    public static void ShowHelp(BaseTextBox text, FormationSceneManager.EditStatueSetting member, TeamStatueRole role)
    {
        var first = member.GetAssistIn(GameConst.LeaderAssistStatueSeqNum);
        if ((Formation.isDtEditMode ? first?.dtAssistSkillInfo : first?.assistSkillInfo) is not { IsValid: true } skill)
            text.SetText("");
        else
            text.SetTextLabel(role == TeamStatueRole.Leader ? skill.Name : "Formation_Massage_07");
    }

    static MessageType MessageOf(DisableState whyNot) => whyNot switch
    {
        DisableState.MindCapacityOver => MessageType.MindCapacityOver,
        DisableState.MismatchSlotType => MessageType.MismatchMindSlotType,
        DisableState.MismatchEquipLimit => MessageType.EquipmentMismatch,
        DisableState.UpperLimitSomeEquip => MessageType.UpperLimitSomeEquip,
        DisableState.GenericDisable => MessageType.PvpMindDuplicateEquip,
        _ => MessageType.None,
    };
}
