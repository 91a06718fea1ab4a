namespace Qov.AI;

/// <summary>What a mind has to answer. Its kind has a lottery for each but the last.</summary>
public enum LogicType { ShortRange, LongRange, Ally, Obstacle, Daying, LookOn, TrrigerPoint, Max }

/// <summary>The kinds of behaviours.</summary>
public enum TemplateType { Move, Attack, DaringAttack, Special, Guard, Max }

/// <summary>The kinds of minds.</summary>
[Authored]
public sealed partial class AIDataType
{
    [Authored]
    public sealed partial class Param
    {
        public int aiId = 0;

        /// <summary>Its behaviours can ask for it.</summary>
        public int aiLevel = 0;

        public string logicName = "";

        /// <summary>For each <see cref="TemplateType"/> which of the sets of behaviours it uses.</summary>
        public int[] behaviourTemplate = [];

        /// <summary>So near an idle enemy notices somebody, in metres.</summary>
        public float distance = 0;

        /// <summary>Seconds that it stays alert after it has noticed somebody or was hit.</summary>
        public float activeTime = 0;

        /// <summary>Nearer than this is short range for it, in metres; 0: as far as its attack reaches.</summary>
        public float reach = 0;

        /// <summary>So many of its side fight somebody at once; whoever stands farther away looks on.</summary>
        public int crowd = 0;
    }

    public List<Param> param = [];
}

/// <summary>The first lottery: what kind of behaviour comes next in which situation.</summary>
[Authored]
public sealed partial class AIDataLogic
{
    [Authored]
    public sealed partial class Param
    {
        public string logicName = "";

        /// <summary>One for each <see cref="LogicType"/>.</summary>
        public List<ParamLottery> probability = [];
    }

    [Authored]
    public sealed partial class ParamLottery
    {
        /// <summary>Percent of each <see cref="TemplateType"/>.</summary>
        public int[] value = [];
    }

    public List<Param> param = [];
}

/// <summary>The second lottery: which behaviour of that kind.</summary>
[Authored]
public sealed partial class AIDataBehaviour
{
    [Authored]
    public sealed partial class Param
    {
        /// <summary>The sets that kinds of minds choose from.</summary>
        public List<LogicData> Logic = [];
    }

    [Authored]
    public sealed partial class LogicData
    {
        /// <summary>For whoever looks into the data.</summary>
        public string funcName = "";

        /// <summary>One for each <see cref="LogicType"/>.</summary>
        public List<SituationData> Situation = [];
    }

    [Authored]
    public sealed partial class SituationData
    {
        public List<BehaviourItem> Item = [];
    }

    [Authored]
    public sealed partial class BehaviourItem
    {
        public string ActionName = "";

        /// <summary>Percent.</summary>
        public int Probability = 0;
    }

    /// <summary>One for each <see cref="TemplateType"/>.</summary>
    public List<Param> Table = [];
}
