using System.Collections;

namespace Qov;

/// <summary>A window with a toggle for each answer. The first one that is turned on closes it.</summary>
/// <typeparam name="T">What an answer is.</typeparam>
public abstract partial class ChoiceDialog<T> : Component where T : struct, Enum
{
    [Authored] public BaseToggleGroup baseToggleGroup;
    [Authored(Plays = "In")] public Animator animator;

    readonly List<T> answers = [];
    bool isDecide;

    /// <summary>Holds the load until the window can be filled.</summary>
    protected abstract string LoadExtensionReason { get; }

    protected abstract string LabelOf(T answer);

    protected abstract CommonUIManager.EventParameter Answer(T answer);

    protected void Setup(IEnumerable<T> offered)
    {
        answers.Clear();
        answers.AddRange(offered.Take(baseToggleGroup.GetToggleListCount()));
        for (int i = 0; i < baseToggleGroup.GetToggleListCount(); i++)
        {
            baseToggleGroup.SetActive(i, i < answers.Count);
            if (i < answers.Count)
                baseToggleGroup.GetToggle(i)?.Object.GetBelow<BaseTextBox>()?.SetTextLabel(LabelOf(answers[i]));
        }
    }

    /// <summary>Marks the answer that holds now; the first one if it isn't offered.</summary>
    public void SetOnButton(T answer) =>
        baseToggleGroup.SetIsOnTrigger(Math.Max(0, answers.IndexOf(answer)), true, forceIgnoreCallRegistFunc: true);

    protected override void OnFirstFrame()
    {
        LoadingManager.Instance.AddLoadExtensionReason(LoadExtensionReason);
        for (int i = 0; i < baseToggleGroup.GetToggleListCount(); i++)
        {
            int number = i;
            baseToggleGroup.AddListener(i, isOn => OnToggle(number, isOn));
        }
        Start(OnLoad());
    }

    protected override void OnDestroyed() => LoadingManager.Instance.RemoveLoadExtensionReson(LoadExtensionReason);

    /// <summary>Whoever has opened it tells what to offer once the reason is gone.</summary>
    IEnumerator OnLoad()
    {
        animator.SetTrigger("In");
        yield return null;
        LoadingManager.Instance.RemoveLoadExtensionReson(LoadExtensionReason);
    }

    void OnToggle(int number, bool isOn)
    {
        if (isDecide || !isOn || number >= answers.Count)
            return;
        isDecide = true;
        UIManager.LockButtonTouch(UIManager.DefaultLockName);
        CommonUIManager.Instance.PushEvent(Answer(answers[number]));
        HistoryManager.Instance.ExecBack();
    }
}
