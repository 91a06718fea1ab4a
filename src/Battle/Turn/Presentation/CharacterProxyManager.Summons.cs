/*
 * Builds proxies with a model and a statue's data. CreateFigure does this for any statue, and
 * StartCreateSkillCharacter uses it for a helper whose statue Describe derives from the caller.
 * The helper is then tied to its parent and sent into its action against the parent's current
 * targets, so the parent's skill must have set those before.
 */
using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

// Bodies for those who fight, and for those whom a skill calls.
public partial class CharacterProxyManager
{
    /// <summary>Needs the statue's resources. Null if its model isn't there.</summary>
    public CharacterProxy? CreateFigure(ObjectHandle handle, BaseStatueInfo statue)
    {
        string archive = GetStatueModelAssetBundleName(statue.personalSituationId);
        string name = statue.ModelName(1);
        // Also catches a resource of another type. The test stands before the proxy is created, so
        // a failure leaves no proxy without a body.
        if (ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{name}.fbx") is not SceneObject figure)
        {
            Log.Missing("figure", $"{archive}: {name}");
            return null;
        }
        // The proxy comes first, its model follows under the same handle, and Init runs once both
        // exist.
        var proxy = CreateCharacterProxy(handle, CharacterAttribute.Default, name);
        proxy.StatueCueSheetKey = new(statue.personalSituationId, SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P);
        CreateModel(handle, figure, name);
        proxy.Init(statue);
        return proxy;
    }

    /// <summary>Somebody comes for one skill. Who was called calls nobody.</summary>
    /// <param name="positionOffset">As the caller sees it.</param>
    public void StartCreateSkillCharacter(ObjectHandle parentHandle, SkillCharacterType type, Vector3 positionOffset,
        Vector3 rotationOffset,
        HashString actionSetId, int entryId)
    {
        // The checks run from left to right and creation is last, so a refused call makes neither
        // handle nor figure. A valid ParrentHandle marks somebody who was called himself.
        if (GetCharacterProxy(parentHandle) is not { ParrentHandle.Valid: false, Fighter: { } caller } parent
            || SkillCreateCharacterTable.GetParameter(type) is not { } row
            || CreateFigure(TeamManager.CreateHandle(), Describe(row, caller.Status)) is not { } called)
            return;
        called.SkillCharacterType = type;
        called.SetCreateCharacterSkill(parent, positionOffset, rotationOffset);
        called.RequestChangeActionSet(actionSetId, entryId, default, parent.CurrentSkillTargetList, skillManageId: 0);
    }

    static BaseStatueInfo Describe(SkillCreateCharacterTable.SkillCreateCharacterParam row, CharacterStatus caller)
    {
        // Rarity, type and levels are the caller's own, while health, attack and defence are
        // shares of his battle status at the rates in the row. Identity and model come from the
        // row: a statueId of 12 gives the name STATUE_NAME_12.
        var own = caller.Parameter.Statue;
        return new()
        {
            statueId = row.statueId,
            modelDataList = [row.modelId],
            name = $"STATUE_NAME_{row.statueId}",
            rare = own.rare,
            statueType = own.statueType,
            level = own.level,
            maxLevel = own.maxLevel,
            hp = SkillCreateCharacterTable.Share(caller.MaxHp, row.hpRate),
            atk = SkillCreateCharacterTable.Share(caller.Offense, row.atkRate),
            def = SkillCreateCharacterTable.Share(caller.Defense, row.defRate),
        };
    }
}
