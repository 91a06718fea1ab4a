namespace Qov;

/// <summary>A member's values, and by how much they rise or fall.</summary>
[Authored]
public partial class MemberNumbers
{
    public StatusValue hp, atk, def, speed, hit, evasion, critical;

    /// <summary>Those that count only where turns are taken.</summary>
    public SceneObject turnGroup;

    public void Show(MemberValues values, MemberValues changes, bool showsTurns)
    {
        hp.Show(values.hp, changes.hp);
        atk.Show(values.atk, changes.atk);
        def.Show(values.def, changes.def);
        speed.Show(values.speed, changes.speed);
        hit.Show(values.hit, changes.hit);
        evasion.Show(values.evasion, changes.evasion);
        critical.Show(values.critical, changes.critical);
        turnGroup.Active = showsTurns;
    }
}
