using System.Collections;

namespace Qov;

/// <summary>A window with a toggle for each answer. The first tap closes it, also one on the answer that holds.</summary>
/// <typeparam name="T">What an answer is.</typeparam>
public abstract partial class ChoiceDialog<T> : Component where T : struct, Enum
{
    [Authored] public BaseToggleGroup baseToggleGroup;
    [Authored(Plays = "In")] public Animator animator;

    readonly List<T> answers = [];
    ToggleGroup? group;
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
        group = baseToggleGroup.Get<ToggleGroup>();
        group?.MayBeEmpty = true; // what is on must be able to change, or nobody hears of the tap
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
        bool makesRoom = !isOn && group?.Current is not null;
        if (isDecide || makesRoom || number >= answers.Count)
            return;
        isDecide = true;
        baseToggleGroup.SetIsOnTrigger(number, true, forceIgnoreCallRegistFunc: true);
        UIManager.LockButtonTouch(UIManager.DefaultLockName);
        CommonUIManager.Instance.PushEvent(Answer(answers[number]));
        HistoryManager.Instance.ExecBack();
    }
}
