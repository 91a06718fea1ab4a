using System.Collections;
using System.Runtime.CompilerServices;

namespace Qov;

/// <summary>
/// How a screen opens and how it answers a press. Whatever happens to the steps (an end, a failure, another screen), nothing
/// stays held.
/// </summary>
public static class ScreenExtensions
{
    /// <summary>Keeps the load screen up until these steps end: <c>OnFirstFrame() => this.Open(Load())</c>.</summary>
    public static Routine Open(this Component screen, IEnumerator steps) => screen.Start(Opening(screen.Path, steps));

    /// <summary>
    /// Does what the player asked for. Touches rest until these steps end; while they wait for the player, he is free to answer.
    /// </summary>
    public static Routine Do(this Component screen, IEnumerator steps, [CallerArgumentExpression(nameof(steps))] string name = "") =>
        screen.Start(Doing($"{screen.GetType().Name}: {name}", steps));

    /// <summary>What a press of the button does, in place of what it did: <c>this.On(buyButton, Buy)</c>.</summary>
    public static void On(this Component screen, BaseImgButtonCallbackEvent? button, Func<IEnumerator> press,
        [CallerArgumentExpression(nameof(press))] string name = "") => button?.SetOnClickEvent(() => screen.Do(press(), name));

    public static void On(this Component screen, BaseImgButtonCallbackEvent? button, Action press) => button?.SetOnClickEvent(() =>
    {
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName); // the press took it; a load that begins now holds its own
        press();
    });

    static IEnumerator Opening(string reason, IEnumerator steps)
    {
        LoadingManager.Instance.AddLoadExtensionReason(reason);
        try
        {
            yield return steps;
        }
        finally
        {
            LoadingManager.Instance.RemoveLoadExtensionReson(reason);
        }
    }

    static IEnumerator Doing(string name, IEnumerator steps)
    {
        UIManager.LockButtonTouch(name);
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName); // the press took it, and a dialog would give it back too early
        try
        {
            yield return FreeForAnswers(name, steps);
        }
        finally
        {
            UIManager.ReleaseButtonTouch(name);
        }
    }

    static IEnumerator FreeForAnswers(string name, IEnumerator steps)
    {
        using var end = steps as IDisposable;
        while (steps.MoveNext())
            yield return steps.Current switch
            {
                IEnumerator inner => FreeForAnswers(name, inner),
                Wait { IsForPlayer: true } answer => AwaitPlayer(name, answer),
                var other => other,
            };
    }

    /// <summary>A dialog frees itself, and may come up or go at any time: one about a lost connection, say.</summary>
    static IEnumerator AwaitPlayer(string name, Wait answer)
    {
        bool isFree = false;
        while (!answer.IsDone)
        {
            if (!isFree && !CommonUIManager.Instance.HasTextBox)
            {
                UIManager.ReleaseButtonTouch(name);
                isFree = true;
            }
            yield return null;
        }
        yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox); // a lock taken now would lie over it
        UIManager.LockButtonTouch(name);
    }
}
