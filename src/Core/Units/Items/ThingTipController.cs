using System.Numerics;

namespace Qov;

/// <summary>Says what a thing is and what it is good for, beside its picture, until the next touch.</summary>
public partial class ThingTipController : Component
{
    const float Gap = 14, Margin = 12;

    static ThingTipController? current;

    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseTextBox nameText, detailText, useText;

    bool isOpen;

    protected override void OnCreate() => current = this;

    protected override void OnDestroyed()
    {
        if (current == this)
            current = null;
    }

    /// <param name="picture">The tip stands over it, or below if there is no room.</param>
    /// <param name="texts">The labels of its name, of what it is, and of what all of its kind are good for; that one may be empty.</param>
    public static void Tell(SceneObject picture, (string Name, string Detail, string Use) texts) => current?.Open(picture, texts);

    void Open(SceneObject picture, (string Name, string Detail, string Use) texts)
    {
        nameText.SetTextLabel(texts.Name);
        detailText.SetTextLabel(texts.Detail);
        useText.Object.Active = texts.Use != "";
        useText.SetTextLabel(texts.Use);
        Stand(picture.NeedArea());
        animator.Play("In");
        isOpen = true;
    }

    void Stand(Area picture)
    {
        var own = Object.NeedArea();
        var screen = Object.Parent!.NeedArea();
        Vector2 half = own.Size / 2, room = screen.Size / 2 - half - new Vector2(Margin);
        float above = Place(picture.Max).Y + Gap + half.Y, below = Place(picture.Min).Y - Gap - half.Y;
        float x = Place((picture.Min + picture.Max) / 2).X;
        own.Offset = new(Math.Clamp(x, -room.X, room.X), above <= room.Y ? above : below);

        Vector2 Place(Vector2 point) => screen.FromPicture(picture.ToPicture(point));
    }

    protected override void OnFrame()
    {
        if (!isOpen || !Input.Touches.Any(static touch => touch.Phase == TouchPhase.Began))
            return;
        isOpen = false;
        animator.SetTrigger("Out");
    }
}
