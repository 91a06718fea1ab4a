using System.Numerics;
using Qov.dtbattle;
using static Qov.dtbattle.DTDamageAttribute;

namespace Qov;

/// <summary>A number that jumps out of somebody who was hit or healed. Further hits add to it while it stands there.</summary>
public partial class DamageUIController : Component
{
    [Authored(Plays = "In>Open>End Hit>Open>End")] Animator animator;
    [Authored] BaseTextBox numberText, captionText;

    /// <summary>Beside the number of somebody who bears such blows badly, or well.</summary>
    [Authored] Image weakMark, strongMark;

    [Authored] Color damageColor = Color.White, healColor = Color.White, criticalColor = Color.White;

    /// <summary>On somebody who bears such blows badly, or well; on one of the player's own.</summary>
    [Authored] Color weakColor = Color.White, strongColor = Color.White, ownColor = Color.White;

    public ObjectHandle Target { get; private set; }

    /// <summary>Above how many others on the same one it stands.</summary>
    public int Row { get; set; }

    /// <summary>A word stands above the number.</summary>
    public bool HasCaption => captionText.Object.Active;

    /// <summary>It shows nothing, or has faded away.</summary>
    public bool IsFree => !Target.Valid || animator.Is("End");

    /// <param name="sum">Below 0 it heals.</param>
    /// <param name="place">In the number's parent.</param>
    /// <param name="isOwn">It hurts the player: that must not look like his own success.</param>
    public void ShowDamage(ObjectHandle target, long sum, DTDamageAttribute attribute, Vector2 place, bool isOwn = false)
    {
        bool isHeal = sum < 0 || Has(Recover | Resurrection), isMiss = Has(Miss);
        bool isBlow = !isHeal && !isMiss && sum != 0;
        bool isCritical = isBlow && Has(Critical), isWeak = isBlow && Has(AffinityWin), isStrong = isBlow && Has(AffinityLose);
        Show(target, place, Caption(sum, attribute));
        numberText.Object.Active = sum != 0;
        numberText.SetLongText(Math.Abs(sum));
        weakMark.Object.Active = isWeak;
        strongMark.Object.Active = isStrong;
        var color = Pick();
        numberText.SetTextColor(color.R, color.G, color.B, 1);
        weakMark.Color = strongMark.Color = color;
        float size = isCritical ? 1.25f : 1;
        if (isWeak)
            size *= 1.1f;
        else if (isStrong || isMiss)
            size *= 0.85f;
        Object.LocalScale = new Vector3(size);

        bool Has(DTDamageAttribute any) => (attribute & any) != 0;

        Color Pick()
        {
            if (isHeal)
                return healColor;
            if (isOwn)
                return ownColor;
            if (isWeak)
                return weakColor;
            if (isStrong || isMiss)
                return strongColor;
            return isCritical ? criticalColor : damageColor;
        }
    }

    /// <param name="damage">Below 0 it heals.</param>
    public void ShowDamage(ObjectHandle target, long damage, DamageAttribute attribute, Vector2 place, bool isOwn)
    {
        ShowDamage(target, damage, As(DamageAttribute.Critical, Critical) | As(DamageAttribute.AffinityWin, AffinityWin)
            | As(DamageAttribute.AffinityLose, AffinityLose), place, isOwn);

        DTDamageAttribute As(DamageAttribute kind, DTDamageAttribute told) => (attribute & kind) != 0 ? told : None;
    }

    /// <summary>The label of what is told beside the number, or in its place.</summary>
    static string Caption(long sum, DTDamageAttribute attribute)
    {
        if ((attribute & Miss) != 0)
            return "Battle_Miss";
        if (sum == 0)
            return "Battle_Blocked";
        if ((attribute & Critical) != 0)
            return "Battle_Critical";
        return (attribute & Counter) != 0 ? "Battle_Counter" : "";
    }

    void Show(ObjectHandle target, Vector2 place, string captionLabel)
    {
        animator.SetTrigger(target == Target && !IsFree ? "Hit" : "In");
        animator.Advance(0); // from now on it is taken: several may be hit in one frame
        Target = target;
        captionText.Object.Active = captionLabel.Length > 0;
        captionText.SetTextLabel(captionLabel);
        Object.NeedArea().Offset = place;
    }
}
