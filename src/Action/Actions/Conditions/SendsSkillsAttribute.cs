namespace Qov;

/// <summary>Sends the event of whichever skill it begins.</summary>
sealed class SendsSkillsAttribute() : SendsAttribute([.. Enumerable.Range(1, GameConst.ExtendSkillIdEnd).Select(static id =>
    GameConst.IsExtendSkillId(id) ? GameConst.GetExtendSkillEventName(id) : $"DoSkill{id:00}")]);
