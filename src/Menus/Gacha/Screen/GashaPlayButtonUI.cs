namespace Qov;

/// <summary>How a play button looks.</summary>
[Authored]
public partial class GashaPlayButtonUI
{
    static readonly Color tooLittle = Color.Parse("#FF9A8A");

    public SceneObject rootObject;
    public BaseImgButtonCallbackEvent button;

    /// <summary>Gold lies over the one that most players want now.</summary>
    public SceneObject gold;

    public BaseTextBox countText, costText, markText;
    public SceneObject mark;
    public SceneObject costIcon;

    /// <param name="kind">Statues are woken, minds taken down: the middle of the texts' labels.</param>
    /// <param name="note">Stands over the button, if there is anything to say.</param>
    public void Show(GashaPlayButton play, string kind, string note, bool isMain, bool canPay)
    {
        mark.Active = note != "";
        markText.SetText(note);
        button.Interactable(play.isEnabled);
        gold.Active = isMain;
        button.Get<EnterKey>()?.Enabled = isMain;
        var ink = isMain ? Color.Parse("#3A2A0C") : Color.Parse("#FFF6DC");
        UIUtil.SetTextColor(countText, ink);
        UIUtil.SetTextColor(costText, canPay ? ink : tooLittle);
        countText.SetText(TextManager.Instance.GetStringFormat($"GASHA_{kind}{(play.draws == 1 ? "One" : "Many")}", play.draws));
        costIcon.Active = play.play != GashaPlayType.Free;
        if (play.play == GashaPlayType.Free)
            costText.SetTextLabel(play.isEnabled ? "GASHA_Free" : "GASHA_FreeTomorrow");
        else
            costText.SetLongText(play.cost);
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, costIcon, ResourceConst.GetItemThumnailAssetName(play.itemId));
    }
}
