namespace Qov;

/// <summary>What kind of harm a blow does. Some statues feel some kinds more than others.</summary>
public enum DamageCategory
{
    DM_CATE_NONE, DM_CATE_PHYSICAL, DM_CATE_WEXEL_PHY, DM_CATE_MIND, DM_CATE_ATTR_FIRE, DM_CATE_ATTR_ICE, DM_CATE_ATTR_ELECTOCAL,
    DM_CATE_ATTR, DM_CATE_RUZEL, DM_CATE_UV, DM_CATE_HEAL, DM_CATE_HEAL_RUZEL, DM_CATE_HEAL_VMP, DM_CATE_HEAL_FUSION,
    DM_CATE_WEXEL_FEEDBACK, DM_CATE_BREAK, DM_CATE_FIXED, DM_CATE_WEAPON,
}
