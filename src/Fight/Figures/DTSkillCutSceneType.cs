/*
 * Tells two kinds of skill scene apart; SKILL_CUTSCENE is the default.
 */
namespace Qov.dtbattle;

public enum DTSkillCutSceneType { SKILL_CUTSCENE, SKILL_SPPOSE_D }
