/*
 * Follows one boss by his handle. StartBossGauge looks him up, fills in name, type and status
 * icons and opens the gauge; OnFrame then copies his HP whenever it differs, until he can no
 * longer be found. Status icons change only through SetStatusIcon.
 */
namespace Qov;

/// <summary>How much the boss still bears, over the whole fight.</summary>
public partial class BattleBossUIController : Component
{
    [Authored(Plays = "In>Open Out>Wait")] Animator animator;
    [Authored] HpBar hpBar;
    [Authored] BaseTextBox bossNameText;
    [Authored] StatusIcons statusIcons;
    [Authored] List<SceneObject> statueTypeIconList;

    public ObjectHandle bossObjHandle { get; private set; }

    static CharacterObject? Find(ObjectHandle boss) => GameObjectManager.Instance.GetObject<CharacterObject>(boss);

    public void StartBossGauge(ObjectHandle boss)
    {
        // Without a character and his status nothing changes, and a gauge already running goes on.
        if (Find(boss) is not { Status: CharacterStatus status } character)
            return;
        bossObjHandle = boss;
        bossNameText.SetTextLabel(status.param.statueNameLabel);
        statusIcons.Show(character.Affect.IconBits);
        // Types count from 1: type 2 lights the icon at index 1, and a type without an icon lights
        // none.
        for (int i = 0; i < statueTypeIconList.Count; i++)
            statueTypeIconList[i].Active = (int)status.GetStatueType() == i + 1;
        animator.SetTrigger("In");
    }

    public void SetStatusIcon(int statusBits) => statusIcons.Show(statusBits);

    protected override void OnFrame()
    {
        if (!bossObjHandle.Valid)
            return;
        if (Find(bossObjHandle)?.Status is not { } status)
        {
            animator.SetTrigger("Out");
            // Clearing the handle makes "Out" fire once and not in each frame.
            bossObjHandle = default;
        }
        else if (hpBar.Hp != status.GetHp() || hpBar.MaxHp != status.GetHpMax())
            hpBar.SetHp(status.GetHp(), status.GetHpMax());
    }
}
