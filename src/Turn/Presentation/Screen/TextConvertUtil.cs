/*
 * Turns skills and buffs into text for the player by lending TextManager a set of replace tags for
 * the length of one lookup. GetSkillProfile and GetOneBuffText collect pairs of tag and value and
 * pass them to Fill, which registers them, reads the text and takes them away again. GetBuffTexts
 * walks through a character's buffs and asks GetBuffText for each, which adds the stack count to
 * what GetOneBuffText returns.
 */
using System.Globalization;

namespace Qov.dtbattle;

/// <summary>Skills and buffs in words, with the numbers of their tables filled in.</summary>
public static class TextConvertUtil
{
    const int BuffsOfASkill = 3;

    /// <summary>What the skill does.</summary>
    public static string GetSkillProfile(string label, dtSkillData? data)
    {
        if (data is null || label.Length == 0)
            return "";
        // The sub category wins whenever it has a name, so the buff tags below then tell its buffs
        // and not those of the main one.
        var category = dtSkillDataTable.GetSkillCategory(data.subSkillCategory.Length > 0 ? data.subSkillCategory : data.mainSkillCategory);
        List<(string tag, string value)> tags =
        [
            ("damagerank", Number(data.damageRank)), ("hitrate", Number(data.hitRate)), ("skillwait", Number(data.skillWait)),
            ("mainskillcategory", Text(data.mainSkillCategory)), ("subskillcategory", Text(data.subSkillCategory)),
        ];
        // Tags are added even where the category or the buff is missing, with an empty value, so
        // that a label naming them shows nothing there instead of the bare tag.
        for (int i = 0; i < BuffsOfASkill; i++)
        {
            var buff = dtSkillDataTable.GetBuffData(category?.GetParam(i));
            tags.Add(($"giveLimit_Param{i}", buff is null ? "" : Number(buff.giveLimit)));
            tags.Add(($"maxstack_Param{i}", buff is null ? "" : Number(buff.maxStackNum)));
            tags.Add(($"skillClass_Param{i}_1", buff is null ? "" : TextManager.Instance.GetString(buff.GetParam(1))));
        }
        return Fill(label, tags);
    }

    /// <summary>What the buff does now; empty for one that isn't told.</summary>
    public static string GetBuffText(CharacterAffectGroup? affectGroup, CharacterAffectBuff? affectBuff)
    {
        // The pattern catches a null buff, a null label and an empty label alike.
        if (affectGroup is null || affectBuff is not { ShortExplainTextLabel.Length: > 0 })
            return "";
        string text = GetOneBuffText(affectGroup, affectBuff);
        return affectBuff.Buff.ableStack ? $"{text} {StackSign}{Number(affectBuff.CurrentStackNum)}" : text;
    }

    /// <summary>Before the number of times that a buff works.</summary>
    public static string StackSign => TextManager.Instance.GetString("DTBUFF_TEXT_STACK");

    /// <summary>What it does once. Few texts tell its numbers, and only those are made anew.</summary>
    public static string GetOneBuffText(CharacterAffectGroup affectGroup, CharacterAffectBuff affectBuff)
    {
        if (!TextManager.Instance.IsFilledIn(affectBuff.ShortExplainTextLabel))
            return TextManager.Instance.GetString(affectBuff.ShortExplainTextLabel);
        var affects = affectGroup.GetAffectsOf(affectBuff);
        // The first affect with a limit on its uses gives the count, and "-" stands for no limit.
        // The barrier comes from the last affect, or is 0 if there are none.
        var limited = affects.FirstOrDefault(static affect => affect.Param.usableCountMax >= 1);
        return Fill(affectBuff.ShortExplainTextLabel,
        [
            ("buff_UsableCount", limited is null ? "-" : Number(limited.UsableCount)),
            ("buff_BarrierValue", Number(affects.LastOrDefault()?.UsableBarrierValue ?? 0)),
        ]);
    }

    /// <summary>Everything that works on a character, a line each.</summary>
    public static string GetBuffTexts(CharacterAffectGroup affectGroup)
    {
        // Buffs without text are dropped before the lines are built, so a character who has only
        // such buffs gets the fallback text below.
        var lines = affectGroup.GetBuffList()
            .Select(buff => (text: GetBuffText(affectGroup, buff), buff.StockTurns)).Where(static buff => buff.text.Length > 0)
            .Select(static buff => TextManager.Instance.GetStringFormat("Battle_BuffLine", buff.text, buff.StockTurns)).ToList();
        return lines.Count == 0 ? TextManager.Instance.GetString("DTbattleText_MES_010") : string.Join("\n", lines);
    }

    static string Number(long value) => value.ToString(CultureInfo.InvariantCulture);
    static string Text(string label) => label.Length == 0 ? "" : TextManager.Instance.GetString(label);

    static string Fill(string label, List<(string tag, string value)> tags)
    {
        // The tripled braces put one literal pair around the name: hitrate becomes {hitrate}.
        foreach (var (tag, value) in tags)
            TextManager.Instance.AddReplaceTag($"{{{tag}}}", () => value);
        string text = TextManager.Instance.GetString(label);
        // TextManager is shared, so these values must not linger for the next text that uses the
        // same tags.
        foreach (var (tag, _) in tags)
            TextManager.Instance.RemoveReplaceTag($"{{{tag}}}");
        return text;
    }
}
