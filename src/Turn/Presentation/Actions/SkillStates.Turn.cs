/*
 * Writes the authored variation to the proxy's ExSpSkillVariation on enter.
 */
namespace Qov;

partial class DoChangeSpSkillVariation
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.ExSpSkillVariation = spSkillVariation;
}
