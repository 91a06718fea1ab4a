/*
 * Wires each widget of the gallery to something visible: a line of news, a counter, the lamp or
 * the turning statue. OnFirstFrame does all of it once, and the small methods below are the
 * answers that several widgets or events share. The statue keeps its own stone, glow and push, so
 * the widgets only pass values on to it.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Lets every widget of the kit answer, to be tried by hand and by tests.</summary>
public partial class GalleryUIController : Component
{
    const int Statues = 200, LockedSeconds = 3;

    /// <summary>Of the five types of statues.</summary>
    static readonly Color[] glows = [Color.Parse("#FFB43A"), Color.Parse("#FF5A4A"), Color.Parse("#4A8DFF"), Color.Parse("#3FBF7F"),
        Color.Parse("#A86BFF")];

    [Authored] BaseTextBox newsText, helloText, flickText, polishText, gemText, coinText;
    [Authored] BaseImgButtonCallbackEvent windowButton, closeButton, lockButton, restingButton, turnButton;
    [Authored] List<BaseImgButtonCallbackEvent> iconButtonList, tabButtonList;
    [Authored(Plays = "In>Open Out>End")] Animator windowAnimator;
    [Authored] BaseToggleGroup sizeChoice;
    [Authored] BaseDropdown stonePicker;
    [Authored] BaseInputField nameField;
    [Authored] BaseImgScript polishGauge;
    [Authored] Slider polishSlide;
    [Authored] Toggle lampSwitch;
    [Authored] Image lampImage;
    [Authored] SceneObject flickArea;
    [Authored] BaseScrollRectController scrollRectController;
    [Authored] GalleryStatue statue;
    [Authored] Light lamp;

    protected override void OnFirstFrame()
    {
        this.On(windowButton, () => windowAnimator.SetTrigger("In"));
        this.On(closeButton, () => windowAnimator.SetTrigger("Out"));
        this.On(restingButton, () => Tell("Gallery_Rest"));
        this.On(lockButton, HoldLock);
        this.On(turnButton, () =>
        {
            statue.Turns = !statue.Turns;
            // The label names what the next press will do, so a turning statue offers to stop.
            turnButton.Object.GetBelow<BaseTextBox>()!.SetTextLabel(statue.Turns ? "Gallery_Stop" : "Gallery_Turn");
        });
        foreach (var button in iconButtonList)
            this.On(button, () => Tell("Gallery_Chosen", button.Object.Name));
        foreach (var tab in tabButtonList)
            this.On(tab, () => Choose(tab));
        // Sends every tab its trigger once, so that exactly one is lit from the start.
        Choose(tabButtonList[0]);

        gemText.SetIntegerText(1250);
        coinText.SetIntegerText(84300);
        for (int i = 0; i < sizeChoice.GetToggleListCount(); i++)
        {
            // The sizes go up in steps of a quarter: 0.85, 1.1, 1.35.
            float size = 0.85f + 0.25f * i;
            sizeChoice.AddListener(i, on => statue.Object.LocalScale = new(on ? size : 1));
        }
        // The order must be that of the stones in GalleryStatue, because the chosen index goes
        // straight to SetStone.
        stonePicker.RegistItem([.. new[] { "Marble", "Bronze", "Jade", "Obsidian", "Terracotta" }.Select(static stone =>
            TextManager.Instance.GetString("Gallery_" + stone))]);
        stonePicker.dropDown!.Changed += stone =>
        {
            Tell("Gallery_Chosen", stonePicker.GetSelectedItemText());
            // A new stone brings its own material. The glow is read from the old one before it is
            // replaced, and the polish has to follow, since it is reckoned from the gloss of the
            // new stone.
            statue.SetStone(stone, statue.Glow);
            statue.Polish(polishSlide.Value);
        };
        nameField.SetInputLimit(12);
        nameField.RegistOnValueChanged(Greet);
        // Subscribed before the first value is set, so that a change raised by the setter already
        // reaches gauge, text and statue.
        polishSlide.Changed += Polish;
        polishSlide.Value = 0.6f;
        lampSwitch.Changed += on =>
        {
            lampImage.Color = on ? Color.Parse("#FFB43A") : Color.White;
            lamp.Object.Active = on;
        };
        flickArea.Need<FlickChecker>().onFlick = velocity =>
        {
            // Only the sideways part pushes, at a quarter: a flick of 400 adds 100 degrees a
            // second, which then dies away. The text shows the whole speed, up and down included.
            statue.Push(velocity.X / 4);
            flickText.SetText(TextManager.Instance.GetStringFormat("Gallery_Speed", (int)velocity.Length()));
        };

        // Both callbacks are set before Init makes use of them. The index starts at 0, names and
        // news at 1.
        scrollRectController.loadThumnail = (cell, index) =>
        {
            cell.Name = $"statue{index + 1}";
            cell.Get<BaseImgButtonCallbackEvent>()?.SetSprite(lampImage.Sprite);
        };
        scrollRectController.onClickThumnail = (_, index) =>
        {
            Tell("Gallery_Number", index + 1);
            // The colours repeat after five: index 7 takes the one at 2.
            statue.Glow = glows[index % glows.Length];
        };
        scrollRectController.Init(Statues);
    }

    void Choose(BaseImgButtonCallbackEvent chosen)
    {
        foreach (var tab in tabButtonList)
            tab.Get<Animator>()?.SetTrigger(tab == chosen ? "On" : "Off");
    }

    void Greet(string name)
    {
        // An emptied field brings back the label that the text had at first, instead of greeting
        // nobody.
        if (name == "")
            helloText.SetDefaultTextLabel();
        else
            helloText.SetText(TextManager.Instance.GetStringFormat("Gallery_Welcome", Text.Literal(name)));
    }

    void Polish(float value)
    {
        polishGauge.SettingUpdate(value, 1);
        // Cut off, not rounded: 0.555 shows as 55.
        polishText.SetIntegerText((int)(value * 100));
        statue.Polish(value);
    }

    IEnumerator HoldLock()
    {
        // Tells 3, 2 and 1, each for a second of real time, and only then that the lock is free.
        for (int left = LockedSeconds; left > 0; left--)
        {
            Tell("Gallery_Locked", left);
            yield return Wait.RealSeconds(1);
        }
        Tell("Gallery_Free");
    }

    void Tell(string label, params ReadOnlySpan<object?> arguments) =>
        newsText.SetText(TextManager.Instance.GetStringFormat(label, arguments));
}
