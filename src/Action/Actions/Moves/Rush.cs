namespace Qov;

/// <summary>The rush mode makes some characters faster, as long as it lasts.</summary>
static class Rush
{
    /// <summary>What it speeds up in the running set.</summary>
    public static KivakiAffectType KindOf(CharacterObject character) => character.ActionController?.CurrentActionIsSkill == true
        ? KivakiAffectType.SkillActionSpeedUp : KivakiAffectType.NoramlActionAndRunSpeedUp;

    public static float Faster(CharacterObject character, float speed, KivakiAffectType kind) =>
        character.Status?.IsKivakiAffectEnable(kind) == true ? speed * character.KivakiSpeedUpRate : speed;
}
