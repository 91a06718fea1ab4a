/*
 * Gives BaseSingleton a type of its own and adds no members.
 */
namespace GwSystem.GwSocial;

public class AchievementManager : BaseSingleton<AchievementManager>;
