using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Lets a key press the button that it stands on. It does what a finger would: what covers the button, or locks it, keeps the key away,
/// too. A window that is still coming isn't answered, since nobody has read it, and where several buttons would answer none does.
/// </summary>
public abstract partial class ButtonKey : Component
{
    static readonly List<ButtonKey> all = [];

    protected abstract Key Key { get; }

    bool Answers => Get<Button>() is { IsUsable: true } && PointerEvents.Reaches(Object) && !IsComing;

    bool IsComing
    {
        get
        {
            for (var above = Object.Parent; above is not null; above = above.Parent)
                if (above.Get<Animator>()?.Is("In") == true)
                    return true;
            return false;
        }
    }

    static ButtonKey() => Game.Starting += all.Clear;

    protected override void OnEnabled() => all.Add(this);

    protected override void OnDisabled() => all.Remove(this);

    /// <summary>Presses what answers to the key; false if nothing does.</summary>
    public static bool Press(Key key)
    {
        if (UIManager.ButtonTouchLock || all.FindAll(button => button.Key == key && button.Answers) is not [var only])
            return false;
        Input.Use(key);
        only.Get<Button>()!.Click();
        return true;
    }
}

/// <summary>On each golden button.</summary>
public partial class EnterKey : ButtonKey
{
    protected override Key Key => Key.Enter;

    protected override void OnFrame()
    {
        if (Input.IsPressed(Key.Enter))
            Press(Key.Enter);
    }
}

/// <summary>On the button that leaves a window, or lets things be. It is answered before any step back.</summary>
public partial class BackKey : ButtonKey
{
    protected override Key Key => Key.Back;
}
