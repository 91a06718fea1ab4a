/*
 * Keeps the fields that describe a clan, for founding one and for changing one. OnCreate fills the
 * pickers and cleans each text when its editing ends; Fill then puts a clan's values in, and
 * Choose keeps the emblem. A caller runs Check first and sends Founding or Change only if it
 * passes, since neither looks at the fields' contents itself. SetWishes gives a search's dropdowns
 * the same labels, with one more in front.
 */
namespace Qov;

/// <summary>What a clan is called, how it looks and whom it wants: for one that is founded, or changed.</summary>
public partial class ClanFormController : Component
{
    /// <summary>How many choices there are, counted from 1; the text with 0 says that it doesn't matter.</summary>
    const int Policies = 4, Times = 4, Approvals = 2;

    [Authored] BaseInputField nameField, commentField;
    [Authored] BaseDropdown policyPicker, timePicker, approvalPicker;

    /// <summary>By the number of their emblem.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> emblemList;
    [Authored(Plays = "Select Normal")] List<Animator> emblemAnimatorList;

    /// <summary>
    /// An index into emblemList, turned into an asset name only when a request is built.
    /// </summary>
    int emblem;

    static NgWordManager Words => NgWordManager.Instance;

    protected override void OnCreate()
    {
        SetChoices(policyPicker, ClanCommonUtility.GetPolicyTextID, Policies);
        SetChoices(timePicker, ClanCommonUtility.GetAcitivTimeTextID, Times);
        SetChoices(approvalPicker, ClanCommonUtility.GetApproval, Approvals);
        nameField.RegistOnEndEdit(text => nameField.SetText(Words.ReplaceEmoji(text, removeNewLine: true)));
        commentField.RegistOnEndEdit(text => commentField.SetText(Words.ReplaceEmoji(
            ClanCommonUtility.CheckNewLineMax(text, GameConst.ClanCommentLineMax, GameConst.ClanCommentColumnMax), removeNewLine: false)));
        for (int i = 0; i < emblemList.Count; i++)
        {
            // Each lambda needs its own copy: i is shared by the whole loop, so with five emblems
            // every button would choose 5.
            int number = i;
            this.On(emblemList[i], () => Choose(number));
        }
    }

    static void SetChoices(BaseDropdown picker, Func<int, string> label, int count)
    {
        // Choices count from 1, as the labels do: four policies are numbered 1 to 4. Fill sets its
        // values from the same origin.
        picker.SetIndexOrigin(1);
        picker.RegistItem([.. Enumerable.Range(1, count).Select(number => TextManager.Instance.GetString(label(number)))]);
    }

    /// <summary>For a search: the first choice leaves all open.</summary>
    public static void SetWishes(BaseDropdown policy, BaseDropdown time, BaseDropdown approval)
    {
        // One entry more than in the form: two approvals give the labels of 0, 1 and 2.
        foreach (var (picker, label, count) in ((BaseDropdown, Func<int, string>, int)[])
            [(policy, ClanCommonUtility.GetPolicyTextID, Policies), (time, ClanCommonUtility.GetAcitivTimeTextID, Times),
            (approval, ClanCommonUtility.GetApproval, Approvals)])
            picker.RegistItem([.. Enumerable.Range(0, count + 1).Select(number => TextManager.Instance.GetString(label(number)))]);
    }

    /// <summary>The emblems' pictures must be ready.</summary>
    public void Fill(ClanInfo clan)
    {
        nameField.SetText(clan.clanName);
        commentField.SetText(clan.comment);
        // The pickers have no choice below 1, so a clan with 0 gets the first one, while a 3 stays
        // 3.
        policyPicker.SetSelectValue(Math.Max(1, clan.policy), fromOrigin: true);
        timePicker.SetSelectValue(Math.Max(1, clan.activityTime), fromOrigin: true);
        approvalPicker.SetSelectValue(Math.Max(1, clan.approval), fromOrigin: true);
        for (int i = 0; i < emblemList.Count; i++)
            ClanCommonUtility.LoadClanEmblem(ClanCommonUtility.MakeEmblemAssetName(i), emblemList[i].Object);
        // IsEmblem is asked first, as the parse needs four digits after the first three
        // characters: "0012" there chooses emblem 12. Any other text chooses emblem 0.
        Choose(ClanInfo.IsEmblem(clan.emblem) ? int.Parse(clan.emblem.AsSpan(3, 4)) : 0);
    }

    void Choose(int number)
    {
        emblem = number;
        // Every animator gets a trigger, so the emblem chosen before falls back to normal without
        // being remembered.
        for (int i = 0; i < emblemAnimatorList.Count; i++)
            emblemAnimatorList[i].SetTrigger(i == number ? "Select" : "Normal");
    }

    /// <summary>Tells the player what can't stay as it is.</summary>
    public bool Check()
    {
        string? wrong = null;
        // Only the name must not be empty. One message is shown at most, and the empty name comes
        // first.
        if (nameField.GetText() == "")
            wrong = "ERROR_TEXT_00900002";
        else if (Words.NgCheck(nameField.GetText()) || Words.NgCheck(commentField.GetText()))
            wrong = "ERROR_TEXT_00900020";
        if (wrong is not null)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, wrong, "Client_Mes_OK");
        return wrong is null;
    }

    /// <summary>
    /// Built anew at each read from what the fields hold at that moment.
    /// </summary>
    public CreateClanRequest Founding => new()
    {
        clanName = nameField.GetText(), comment = commentField.GetText(), emblem = ClanCommonUtility.MakeEmblemAssetName(emblem),
        policy = policyPicker.GetSelectedItemIdx(), activityTime = timePicker.GetSelectedItemIdx(),
        approval = approvalPicker.GetSelectedItemIdx(),
    };

    /// <summary>
    /// Carries the same values as Founding, so a new field of the form has to be added to both.
    /// </summary>
    public ChangeClanInfoRequest Change => new()
    {
        clanName = nameField.GetText(), comment = commentField.GetText(), emblem = ClanCommonUtility.MakeEmblemAssetName(emblem),
        policy = policyPicker.GetSelectedItemIdx(), activityTime = timePicker.GetSelectedItemIdx(),
        approval = approvalPicker.GetSelectedItemIdx(),
    };
}
