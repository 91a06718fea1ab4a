namespace Qov;

/// <summary>Abilities come from the server as an id and a level. What is asked of them first completes them from the tables.</summary>
public static class Abilities
{
    extension(AbilityInfo ability)
    {
        public string AbilityId => ability.abilityId;
        public int AbilityLevel => ability.abilityLevel;

        /// <summary>A text label.</summary>
        public string AbilityName => ability.Completed().abilityName;

        public List<AbilityInfo.AbilityParam> AbilityParamList => ability.Completed().abilityParamList;

        /// <summary>It is set, and has an effect.</summary>
        public bool IsValid => !string.IsNullOrEmpty(ability.abilityId) && ability.AbilityParamList.Exists(static effect => effect.IsValid);

        public void SetupFromAbilityData() => ability.Completed();

        AbilityInfo Completed()
        {
            if (ability.isInit)
                return ability;
            ability.isInit = true;
            var known = AbilityDataTable.GetParametor(ability.abilityId);
            if (ability is DtAbilityInfo || known.abilityId == "") // cards and the air in a room are told without their battle
                known = AbilityDataTable.GetDtParametor(ability.abilityId);
            if (known.abilityId != "")
            {
                ability.abilityName = known.abilityName;
                ability.abilityParamList = known.abilityParamList;
            }
            return ability;
        }
    }

    extension(AbilityInfo.AbilityParam effect)
    {
        /// <summary>Of each value in turn, what it is at the first and at the tenth level.</summary>
        public int[] GetValuePairs() =>
        [
            effect.paramListLv1_0, effect.paramListLv10_0, effect.paramListLv1_1, effect.paramListLv10_1, effect.paramListLv1_2,
            effect.paramListLv10_2,
            effect.paramListLv1_3, effect.paramListLv10_3, effect.paramListLv1_4, effect.paramListLv10_4, effect.paramListLv1_5,
            effect.paramListLv10_5,
            effect.paramListLv1_6, effect.paramListLv10_6, effect.paramListLv1_7, effect.paramListLv10_7,
        ];

        public int[] GetValues(int level)
        {
            int[] pairs = effect.GetValuePairs(), values = new int[pairs.Length / 2];
            for (int i = 0; i < values.Length; i++)
                values[i] = GetAffectParamValue(level, pairs[2 * i], pairs[2 * i + 1]);
            return values;
        }
    }

    /// <summary>A value of an effect between its first and its tenth level; 0 beyond them. Halves go to the even neighbour.</summary>
    public static int GetAffectParamValue(int level, int paramLvMin, int paramLvMax)
    {
        if (level is < GameConst.AffectLevelMin or > GameConst.AffectLevelMax)
            return 0;
        if (paramLvMin == paramLvMax) // also names, such as that of a buff, which no float could carry
            return paramLvMin;
        return (int)MathF.Round(paramLvMin + (paramLvMax - paramLvMin) * ((level - 1f) / (GameConst.AffectLevelMax - 1f)));
    }

    extension(AbilityInfo)
    {
        public static void Copy(AbilityInfo source, AbilityInfo destination)
        {
            destination.abilityId = source.abilityId;
            destination.abilityLevel = source.abilityLevel;
            destination.abilityName = source.abilityName;
            destination.abilityParamList = [.. source.abilityParamList];
            destination.isInit = source.isInit;
        }
    }
}
