using static Qov.AbnormalStatusIconType;

namespace Qov;

/// <summary>Whether something works for somebody, against him, or will raise him again.</summary>
public partial class StatusIcons : Component
{
    [Authored] SceneObject upStatus, downStatus, revivalStatus;

    protected override void OnFirstFrame() => Show(0);

    /// <param name="statusBits">A bit for each <see cref="AbnormalStatusIconType"/>.</param>
    public void Show(int statusBits)
    {
        upStatus.Active = EnumUtil.IsAbnormalStatus(statusBits, Icon_Buff) || EnumUtil.IsAbnormalStatus(statusBits, Icon_SkillUp);
        downStatus.Active = EnumUtil.IsAbnormalStatus(statusBits, Icon_Debuff);
        revivalStatus.Active = EnumUtil.IsAbnormalStatus(statusBits, Icon_Arise);
    }
}
