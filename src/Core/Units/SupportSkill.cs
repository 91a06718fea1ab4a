namespace Qov;

public static class SupportSkill
{
    extension(UserInfoMini player)
    {
        /// <summary>The name of the skill with which the player's statue supports; null without one.</summary>
        public string? GetSupportSkillName() =>
            player.statueInfo?.skillList.Find(skill => skill.skillId == player.supportSkillId) is { } skill
                ? TextManager.Instance.GetString(skill.name) : null;
    }
}
