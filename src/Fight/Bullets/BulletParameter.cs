namespace Qov;

/// <summary>What figures throw: how many of each fly at once, how long, and what they look like.</summary>
public sealed partial class BulletParameter : Record
{
    public sealed partial class Param : Record
    {
        /// <summary>The hash of the model that throws it.</summary>
        [Names("figure or hazard")] public int ownerModelIdHash;

        [Called("bullet", Often = true)] public int bulletId;
        public int poolSize;

        /// <summary>Seconds; 0 for ever.</summary>
        public float lifeTime;

        public bool dieAtCharaHit, dieAtMapHit, dieAtBulletErasableAttackHit, mapCollisionMode, stopMoveOnDying;
        public float mapHitScale;

        /// <summary>Hashes of timelines: as it is thrown, while it flies, as it ends.</summary>
        [Names("timeline")] public int frameEventIdIn, frameEventIdLoop, frameEventIdOut;

        public bool waitInFrameEventEnd, dieAtOwnerDamageReaction, mapCollisionModeBoxShape, checkMagnetForcePull;
    }

    static BulletParameter? current;
    static Dictionary<int, Param[]> byOwner = [];

    public List<Param> param = [];

    [MasterTable]
    public static void Use(BulletParameter table)
    {
        current = table;
        byOwner = table.param.GroupBy(static row => row.ownerModelIdHash)
            .ToDictionary(static same => same.Key, static same => same.ToArray());
    }

    /// <summary>Asked for each shot.</summary>
    public static Param? Find(int bulletId)
    {
        foreach (var row in current?.param ?? [])
            if (row.bulletId == bulletId)
                return row;
        return null;
    }

    public static Param[] Of(string modelId) => byOwner.GetValueOrDefault(HashString.Hash(modelId), []);
}
