namespace Qov;

/// <summary>How models move, are hit and are shown. Everybody is prepared for one without a row.</summary>
public sealed partial class ModelTable : Record
{
    public sealed partial class Param : Record
    {
        [Names("figure")] public string modelId = "";

        /// <summary>Metres and degrees a second.</summary>
        public float moveSpeed = GameConst.CharacterMoveSpeedDefault, turnSpeed = GameConst.CharacterTurnSpeedDefault;

        /// <summary>How much faster it walks to the place where a skill begins.</summary>
        public float autoPosMoveSpeedRate = 1;

        public DamageRactionTableType damageReactionTableType;

        /// <summary>The radius of the ball in which blows find it.</summary>
        public float attackHitColSize = 0.7f;

        public ModelAttributeType modelAttributeType = ModelAttributeType.Human;
        public CommonAnimationType commonAnimationType = CommonAnimationType.CB_TYPE_MEDIUM;

        /// <summary>Where its HP bar hangs.</summary>
        public float hpbarShowOffsetY = GameConst.HpbarShowOffsetY;

        /// <summary>Its presence colours the whole screen.</summary>
        public bool yasmorthScreen;

        public dtbattle.DTBattleHeightType dtBattleHeight;
    }

    static Dictionary<int, Param> rows = [];

    public List<Param> param = [];

    [MasterTable]
    public static void Use(ModelTable table) => rows = table.param.ToDictionary(static row => HashString.Hash(row.modelId));

    public static Param? GetParameter(HashString modelId) => rows.GetValueOrDefault(modelId.hash);
}
