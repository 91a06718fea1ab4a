using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Qov;

// The text box: a page comes letter by letter, a tap shows the rest, the next one goes on.
public partial class ScriptUIController
{
    const double speakerSwitchSeconds = 0.15;

    static readonly Key[] pageKeys = [Key.Space, Key.Enter, Key.PadSouth];

    [Authored] StepBaseTextBox messageText;
    [Authored] BaseTextBox nameText;
    [Authored] SceneObject face;
    [Authored] BaseImgScript facePicture;
    [Authored(Plays = "In>End Out")] Animator messageAnimator;
    [Authored(Plays = "In Out")] Animator pageIconAnimator;
    [Authored] SceneObject choiceGroup, choiceSide;
    [Authored] List<BaseImgButtonCallbackEvent> choiceButtonList;
    [Authored(Plays = "In")] Animator choiceButtonListAnimator;

    /// <summary>Seconds in which a new page takes no tap: it may have been meant for the last one.</summary>
    [Authored] float waitTimeTouch = 0.2f;

    /// <summary>What the speaker does when the page has come to this letter.</summary>
    readonly Queue<(int Letter, int Pose)> gestures = [];

    readonly Timer textEndAnimTImer = new(TimeMode.GameTime);

    /// <summary>The box shows a page that the player is through with.</summary>
    bool switchTextBox;

    /// <summary>The box is there, or on its way.</summary>
    bool isBoxOpen;

    /// <summary>A page is there and the player isn't through with it.</summary>
    bool touchSkip;

    double startTimeTouch;
    string faceOf = "";
    Routine? scriptAutoCoroutine, speakerSwitch;

    /// <summary>Each page is tapped once by itself. The player has nothing that turns this on.</summary>
    public static bool isScriptAuto { get; set; }

    /// <summary>In a line: the speaker takes this pose at this word, as in "my hand, {5}but it is in the cellar".</summary>
    [GeneratedRegex(@"\{(\d+)\}", RegexOptions.ECMAScript)]
    private static partial Regex Gesture { get; }

    void OnShowText(ScriptUICommandData data)
    {
        string page = Scripts.GetScriptTest(data.integerParam1), speaker = data.strParam1;
        director.Speak(speaker);
        ShowFace(speaker);
        touchEventScreen.Object.Active = true;
        touchSkip = true;
        pageIconAnimator.Object.Active = false;
        messageText.RegisterCompleteEvent(ShowPageIcon);
        bool sameSpeaker = nameText.GetText() == TextManager.Instance.GetString(speaker);
        speakerSwitch?.Stop();
        if (!sameSpeaker && switchTextBox && isBoxOpen)
            speakerSwitch = Start(TextAnimEndWait(speaker, page));
        else
        {
            if (!sameSpeaker || !isBoxOpen)
                MoveBox("In");
            SetPage(speaker, page);
        }
        StartAutoScript();
    }

    /// <summary>Whom the player hears without seeing him on the stage looks out of a small picture.</summary>
    void ShowFace(string speaker)
    {
        string statueId = director.Speaker is null ? StageDirector.StatueOf(speaker) : "";
        if (statueId == faceOf)
            return;
        faceOf = statueId;
        face.Active = false;
        if (statueId == "")
            return;
        string picture = ResourceConst.GetStatueThumnailAssetName(statueId);
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, facePicture.Object, picture, (_, sprite) =>
        {
            facePicture.SetSprite(sprite);
            face.Active = faceOf == statueId;
        });
    }

    /// <summary>The box goes and comes back with the other speaker.</summary>
    IEnumerator TextAnimEndWait(string speaker, string page)
    {
        yield return Wait.Until(() => messageAnimator.Is("End"), "the text box");
        MoveBox("Out");
        messageAnimator.Advance(0);
        textEndAnimTImer.SetTimer(speakerSwitchSeconds);
        yield return Wait.While(textEndAnimTImer.IsRunning);
        MoveBox("In");
        SetPage(speaker, page);
    }

    void SetPage(string speaker, string page)
    {
        gestures.Clear();
        for (var next = Gesture.Match(page); next.Success; next = Gesture.Match(page))
        {
            gestures.Enqueue((next.Index, int.Parse(next.Groups[1].Value, CultureInfo.InvariantCulture)));
            page = page.Remove(next.Index, next.Length);
        }
        messageText.SetWaitFrame(1);
        messageText.SetText(page);
        if (speaker == "")
            nameText.ClearText();
        else
            nameText.SetTextLabel(speaker);
    }

    void PlayGestures()
    {
        while (gestures.TryPeek(out var next) && messageText.Shown >= next.Letter)
        {
            gestures.Dequeue();
            if (director.Speaker is { } speaker)
                Act(speaker, next.Pose);
        }
    }

    void MoveBox(string trigger)
    {
        messageAnimator.ResetTrigger("In");
        messageAnimator.ResetTrigger("Out");
        messageAnimator.SetTrigger(trigger);
        isBoxOpen = trigger == "In";
    }

    void ShowPageIcon()
    {
        pageIconAnimator.Object.Active = true;
        pageIconAnimator.SetTrigger("In");
    }

    /// <summary>Keys turn a page as a tap does.</summary>
    void ListenToKeys()
    {
        if (touchEventScreen.Object.ActiveInHierarchy && !UIManager.ButtonTouchLock && Array.Exists(pageKeys, Input.IsPressed))
            OnNextMessageBox();
    }

    /// <summary>The player tapped, or the pages go on by themselves.</summary>
    void OnNextMessageBox()
    {
        if (speakerSwitch is { IsDone: false })
            return; // he hasn't seen the page yet
        if (touchSkip)
        {
            StopAutoScript();
            if (!messageText.IsStepComplete())
            {
                if (messageText.ShowText())
                    ShowPageIcon();
                return;
            }
        }
        if (Clock.Time < startTimeTouch)
            return;
        if (touchSkip)
        {
            switchTextBox = true;
            touchSkip = false;
            if (pageIconAnimator.Object.Active)
                pageIconAnimator.SetTrigger("Out");
        }
        Scripts.scriptUICommandMessageManager.PushEvent(ScriptUICommand.ReleaseWaitTouch, new());
    }

    void OnCloseMessageBox()
    {
        speakerSwitch?.Stop();
        MoveBox("Out");
        nameText.ClearText();
        switchTextBox = false;
    }

    void SwitchMessageBox(bool shown)
    {
        messageAnimator.Object.Active = touchEventScreen.Object.Active = shown;
        switchTextBox &= shown;
        isBoxOpen &= shown;
    }

    // Choices

    /// <summary>They stand beside the face of whoever asks. Taps beside the buttons do nothing until the player has chosen.</summary>
    void OnShowChoice(ScriptUICommandData data)
    {
        StopAutoScript();
        touchEventScreen.Object.Active = false;
        float aside = MathF.Abs(choiceSide.LocalPosition.X);
        choiceSide.LocalPosition = choiceSide.LocalPosition with { X = director.FaceAside > 0.2f ? -aside : aside };
        int[] lines = [data.integerParam1, data.integerParam2, data.integerParam3];
        for (int i = 0; i < choiceButtonList.Count; i++)
        {
            var button = choiceButtonList[i];
            int number = i + 1;
            button.SetActive(i < 2 || lines[i] > 0);
            button.Object.GetBelow<BaseTextBox>()?.SetText(Scripts.GetScriptTest(lines[i]));
            this.On(button, () => Choose(number));
        }
        choiceGroup.Active = true;
        choiceButtonListAnimator.SetTrigger("In");
    }

    void Choose(int number)
    {
        choiceGroup.Active = false;
        Scripts.scriptUICommandMessageManager.PushEvent(ScriptUICommand.ReleaseWaitTouch, new() { integerParam1 = number });
    }

    // Pages that go on by themselves

    void StartAutoScript()
    {
        StopAutoScript();
        if (isScriptAuto)
            scriptAutoCoroutine = Scripts.StartCoroutine(OnStartAutoScript());
    }

    void StopAutoScript()
    {
        Scripts.StopCoroutine(scriptAutoCoroutine);
        scriptAutoCoroutine = null;
    }

    IEnumerator OnStartAutoScript()
    {
        yield return Wait.Seconds(GameConst.ScriptAutoMessageTimeSec);
        scriptAutoCoroutine = null;
        OnNextMessageBox();
    }
}
