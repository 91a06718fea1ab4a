using Qov;

namespace GwSystem.GwGraphics;

/// <summary>What the tuning table says of single effects.</summary>
public sealed partial class EffectSettingParam : Record
{
    public sealed partial class EffectParam : Record
    {
        [Names("effect")] public string effectName = "";

        /// <summary>The lowest graphics setting at which the effect plays.</summary>
        public int reductionLevel;

        /// <summary>When all copies are out: 0 makes another, 1 takes back the oldest.</summary>
        public int poolType;

        /// <summary>Copies that are ready from the start.</summary>
        public int poolNum;
    }

    public List<EffectParam> Param = [];
}
