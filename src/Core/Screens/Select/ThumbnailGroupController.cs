/*
 * Drives the look of one thumbnail: an animator state for picked, plain or disabled, a sprite, and
 * three groups of marks for status, icons and messages. ChangeState is the one place that sets the
 * selection, whether a tap or other code asks for it. Marks are switched through ShowStatus,
 * ShowIcon and ShowMessage, which also keep the parent object of their group in step. Setting a
 * number leaves visibility alone, whereas setting a message type also shows or hides its text.
 */
using System.Globalization;
using static Qov.ThumbnailGroupController.State;

namespace Qov;

/// <summary>
/// A thumbnail of a statue or a mind: its picture, whether it can be picked and is, and the marks that tell what is up with it.
/// </summary>
public partial class ThumbnailGroupController : Component
{
    /// <summary>Each is an animator's trigger of that name.</summary>
    public enum State { Disable, ColorDisable, Normal, ColorNormal, Select, ColorSelect, DisableSelect, NoneSelect, NoneNormal }

    /// <summary>What a tap does to the state, for a thumbnail outside a list.</summary>
    public enum SelectMode { NotUseSelect, OnSwitchOnly, OnOffSwitch }

    [Flags]
    public enum UIPartsBit
    {
        /// <summary>
        /// Values combine by or: 5 means StatusValue and NewIcon. All sets the low sixteen bits,
        /// more than have a name here.
        /// </summary>
        StatusValue = 1, FavoriteIcon = 2, NewIcon = 4, MindBonusIcon = 8, TeamIcon = 16, CharacteristicIcon = 32, PvpEffect = 64,
        MessageText = 128, Convergence = 256, All = 65535,
    }

    [Authored]
    public partial class StatusAreaGroup
    {
        public SceneObject? parentObject, favoriteIcon;

        /// <summary>Says that the value is a level.</summary>
        public SceneObject? statueValueBase;

        public BaseTextBox? statueValueTextBox;
    }

    [Authored]
    public partial class StateIconGroup
    {
        public SceneObject? parentObject, newIcon, mindBonusIcon, statueTeamIcon, characteristicIcon, pvpEffectIcon;
    }

    [Authored]
    public partial class StateMessageGroup
    {
        public SceneObject? parentObject;
        public BaseTextBox? messageText, ConvergenceValueTextBox;
    }

    /// <summary>
    /// Indexed by the number of the state, which works because GetNames goes by value and the
    /// states run from 0 without gaps. Renaming a state changes the trigger that is asked for.
    /// </summary>
    static readonly int[] triggers = [.. Enum.GetNames<State>().Select(Animator.Hash)];

    [Authored] public SelectMode selectMode = SelectMode.OnSwitchOnly;
    [Authored(Optional = true, Plays = "Disable ColorDisable Normal ColorNormal Select ColorSelect DisableSelect NoneSelect NoneNormal")]
    public Animator? controllAnimator;

    [Authored] public BaseImgButtonCallbackEvent? ThumbnailImage;

    /// <summary>Shown while there is no other.</summary>
    [Authored] public Sprite? defaultSprite;

    [Authored] public Button? ThumbnailButton;

    /// <summary>Tells how rare it is and of which type.</summary>
    [Authored] public UnitFrameUI? unitFrame;

    [Authored] public StatusAreaGroup? statusAreaGroup;
    [Authored] public StateIconGroup? stateIconGroup;
    [Authored] public StateMessageGroup? stateMessageGroup;

    /// <summary>
    /// Written by ChangeState alone, so it follows the last valid state even when there is no
    /// animator.
    /// </summary>
    bool isSelected;

    /// <summary>Hears of taps on it.</summary>
    public Action? onClick { get; set; }

    public bool IsSelected() => isSelected;

    public void SetSelectMode(SelectMode mode) => selectMode = mode;

    public void SetButtonInteractable(bool interactable) => ThumbnailButton?.Interactable = interactable;

    /// <summary>The last state of a frame counts.</summary>
    public void ChangeState(State state)
    {
        // An undefined number would index past the triggers; it leaves both animator and selection
        // as they were.
        if (!Enum.IsDefined(state))
            return;
        // Clears what earlier calls have set, so that two changes in one frame don't both fire. It
        // has to come before SetTrigger, or it would wipe out the new state too.
        controllAnimator?.ResetTriggers();
        controllAnimator?.SetTrigger(triggers[(int)state]);
        // The four selecting states count as picked, DisableSelect among them, so a disabled look
        // doesn't mean unpicked.
        isSelected = state is Select or ColorSelect or DisableSelect or NoneSelect;
    }

    /// <summary>
    /// Taps are heard from the first frame on. OnDestroyed takes off the same handler, so the
    /// button doesn't keep calling a destroyed thumbnail.
    /// </summary>
    protected override void OnFirstFrame() => ThumbnailButton?.Clicked += OnClick;

    protected override void OnDestroyed() => ThumbnailButton?.Clicked -= OnClick;

    void OnClick()
    {
        // Only OnOffSwitch can unpick: a picked thumbnail goes to Normal, and the next tap to
        // Select. A tap always leads to these two states, so ColorSelect becomes Normal and not
        // ColorNormal. With NotUseSelect the state is left to whoever listens.
        if (selectMode != SelectMode.NotUseSelect)
            ChangeState(selectMode == SelectMode.OnOffSwitch && isSelected ? Normal : Select);
        // Comes after the state change, so a listener that asks IsSelected gets the new answer.
        onClick?.Invoke();
    }

    // Its picture

    public void SetThumbnailSprite(Sprite? sprite) => ThumbnailImage?.SetSprite(sprite);

    public void RemoveThumbnailSprite() => ThumbnailImage?.RemoveSprite();

    public void SetDefaultSprite() => SetThumbnailSprite(defaultSprite);

    // Its marks

    /// <summary>A statue's place in a team is told by <see cref="ChangeStatueTeamIcon"/> alone.</summary>
    public void ChangePartsVisible(bool visible, UIPartsBit parts)
    {
        // Each bit is tested by itself, and marks whose bit is missing keep their present
        // visibility.
        if ((parts & UIPartsBit.FavoriteIcon) != 0)
            ChangeFavoriteIcon(visible);
        if ((parts & UIPartsBit.StatusValue) != 0)
            ChangeStatusValue(visible);
        if ((parts & UIPartsBit.NewIcon) != 0)
            ChangeNewIcon(visible);
        if ((parts & UIPartsBit.MessageText) != 0)
            ChangeMessageText(visible);
        if ((parts & UIPartsBit.Convergence) != 0)
            ChangeConvergenceValueText(visible);
        if ((parts & UIPartsBit.MindBonusIcon) != 0)
            ChangeMindBonusIcon(visible);
        if ((parts & UIPartsBit.CharacteristicIcon) != 0)
            ChangeCharacteristicIcon(visible);
        if ((parts & UIPartsBit.PvpEffect) != 0)
            ChangePvpEffectIcon(visible);
    }

    public void ChangeFavoriteIcon(bool visible) => ShowStatus(statusAreaGroup?.favoriteIcon, visible);
    public void ChangeStatusValue(bool visible) => ShowStatus(statusAreaGroup?.statueValueTextBox?.Object, visible);
    /// <summary>
    /// The level sign doesn't count when ShowStatus decides about the group: shown alone, it leaves
    /// the parent hidden.
    /// </summary>
    public void ChangeLevelSign(bool visible) => ShowStatus(statusAreaGroup?.statueValueBase, visible);
    public void ChangeNewIcon(bool visible) => ShowIcon(stateIconGroup?.newIcon, visible);
    public void ChangeMindBonusIcon(bool visible) => ShowIcon(stateIconGroup?.mindBonusIcon, visible);
    public void ChangeCharacteristicIcon(bool visible) => ShowIcon(stateIconGroup?.characteristicIcon, visible);
    public void ChangePvpEffectIcon(bool visible) => ShowIcon(stateIconGroup?.pvpEffectIcon, visible);
    public void ChangeStatueTeamIcon(bool visible) => ShowIcon(stateIconGroup?.statueTeamIcon, visible);
    public void ChangeMessageText(bool visible) => ShowMessage(stateMessageGroup?.messageText?.Object, visible);
    public void ChangeConvergenceValueText(bool visible) => ShowMessage(stateMessageGroup?.ConvergenceValueTextBox?.Object, visible);

    /// <param name="value">The number itself.</param>
    /// <param name="headText">Stands right before it.</param>
    public void ChangeStatusValue(int value, string headText = "")
    {
        // A bare number goes to the box as an integer. With a head the text is joined here, "Lv"
        // and 12 giving "Lv12", in the invariant culture so that the player's region doesn't alter
        // it.
        if (headText == "")
            statusAreaGroup?.statueValueTextBox?.SetIntegerText(value);
        else
            statusAreaGroup?.statueValueTextBox?.SetText(string.Create(CultureInfo.InvariantCulture, $"{headText}{value}"));
    }

    public void ChangeStatusValueInvalid() => statusAreaGroup?.statueValueTextBox?.SetText("-");

    public void ChangeConvergenceValueText(int value) => stateMessageGroup?.ConvergenceValueTextBox?.SetIntegerText(value);

    public void ChangeMessageText(MessageType type)
    {
        string label = LabelOf(type);
        // None and undefined types have an empty label: the old text then stays in the box and is
        // merely hidden by the call below.
        if (label != "")
            stateMessageGroup?.messageText?.SetTextLabel(label);
        ChangeMessageText(label != "");
    }

    // A group is there while anything in it is: its ground would lie there empty.

    void ShowStatus(SceneObject? item, bool visible)
    {
        // The item goes first, because the test for the parent reads what is active now; the other
        // way round the parent would lag one call behind. Hiding the favourite icon while the
        // value is shown keeps the parent.
        UIUtil.SetActiveObject(item, visible);
        if (statusAreaGroup is { } group)
            UIUtil.SetActiveObject(group.parentObject, group.favoriteIcon is { Active: true }
                || group.statueValueTextBox is { Object.Active: true });
    }

    void ShowIcon(SceneObject? item, bool visible)
    {
        UIUtil.SetActiveObject(item, visible);
        // A new icon in this group must be added to this test too, or it stays unseen whenever it
        // is the only one shown.
        if (stateIconGroup is { } group)
            UIUtil.SetActiveObject(group.parentObject, group.newIcon is { Active: true } || group.mindBonusIcon is { Active: true }
                || group.statueTeamIcon is { Active: true } || group.characteristicIcon is { Active: true }
                || group.pvpEffectIcon is { Active: true });
    }

    void ShowMessage(SceneObject? item, bool visible)
    {
        UIUtil.SetActiveObject(item, visible);
        // The message and the convergence value share this parent, so hiding one mustn't take the
        // other with it.
        if (stateMessageGroup is { } group)
            UIUtil.SetActiveObject(group.parentObject, group.messageText is { Object.Active: true }
                || group.ConvergenceValueTextBox is { Object.Active: true });
    }
}
