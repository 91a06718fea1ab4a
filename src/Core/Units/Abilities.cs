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
            var known = ability is DtAbilityInfo ? AbilityDataTable.GetDtParametor(ability.abilityId) : AbilityDataTable.GetParametor(ability.abilityId);
            if (known.abilityId != "")
                (ability.abilityName, ability.abilityParamList) = (known.abilityName, known.abilityParamList);
            return ability;
        }
    }

    extension(AbilityInfo)
    {
        public static void Copy(AbilityInfo source, AbilityInfo destination)
        {
            (destination.abilityId, destination.abilityLevel, destination.abilityName) = (source.abilityId, source.abilityLevel, source.abilityName);
            (destination.abilityParamList, destination.isInit) = ([.. source.abilityParamList], source.isInit);
        }
    }
}
