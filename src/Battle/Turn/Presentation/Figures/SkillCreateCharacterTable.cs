namespace Qov;

/// <summary>Whom skills call: a model for each kind, and what it is worth beside who has called it.</summary>
public sealed partial class SkillCreateCharacterTable : Record
{
    public sealed partial class SkillCreateCharacterParam : Record
    {
        public SkillCharacterType type;
        public string statueId = "", modelId = "";
        public int aiId;

        /// <summary>Percent.</summary>
        public int hpRate = 100, atkRate = 100, defRate = 100;
    }

    static SkillCreateCharacterTable? current;

    public List<SkillCreateCharacterParam> param = [];

    public static void Use(SkillCreateCharacterTable table) => current = table;

    public static SkillCreateCharacterParam? GetParameter(SkillCharacterType type) => current?.param.Find(row => row.type == type);
}
