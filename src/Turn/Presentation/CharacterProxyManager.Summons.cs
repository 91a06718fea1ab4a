using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

// Bodies for those who fight, and for those whom a skill calls.
public partial class CharacterProxyManager
{
    /// <summary>Needs the statue's resources. Null if its model isn't there.</summary>
    CharacterProxy? CreateFigure(ObjectHandle handle, BaseStatueInfo statue)
    {
        var voice = new StatueCueSheetKey(statue.personalSituationId, SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P);
        var proxy = CreateBody(handle, statue.personalSituationId, statue.ModelName(1), CharacterAttribute.Default, voice);
        proxy?.Init(statue);
        return proxy;
    }

    /// <summary>A double for a scene of its own, where the original stands or beside it. It fights nobody.</summary>
    /// <param name="place">As the original sees it.</param>
    public CharacterProxy? CreateActor(CharacterProxy original, int person, string model, CharacterAttribute attribute, Vector3 place)
    {
        if (original.GetCharacterObject() is not { } body
            || CreateBody(TeamManager.CreateHandle(), person, model, attribute,
                original.StatueCueSheetKey with { personalSituationId = person }) is not { } actor)
            return null;
        actor.Init(original);
        actor.GetCharacterObject()?.SetPose(body.Position + Vector3.Transform(place, original.StartRotation), original.StartRotation);
        actor.SetupCutSceneActorMode();
        return actor;
    }

    CharacterProxy? CreateBody(ObjectHandle handle, int person, string model, CharacterAttribute attribute, StatueCueSheetKey voice)
    {
        string archive = GetStatueModelAssetBundleName(person);
        if (ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{model}.fbx") is not SceneObject figure)
        {
            Log.Missing("figure", $"{archive}: {model}");
            return null;
        }
        var proxy = CreateCharacterProxy(handle, attribute, model);
        proxy.StatueCueSheetKey = voice;
        CreateModel(handle, figure, model);
        return proxy;
    }

    /// <summary>Somebody comes for one skill. Whom a skill has called calls nobody; a helper may.</summary>
    /// <param name="positionOffset">As the caller sees it.</param>
    public void StartCreateSkillCharacter(ObjectHandle parentHandle, SkillCharacterType type, Vector3 positionOffset,
        Vector3 rotationOffset,
        HashString actionSetId, int entryId)
    {
        if (GetCharacterProxy(parentHandle) is not { SubAttribute: not CharacterSubAttribute.CreateSkill, Fighter: { } caller } parent
            || SkillCreateCharacterTable.GetParameter(type) is not { } row
            || CreateFigure(TeamManager.CreateHandle(), Describe(row, caller.Status)) is not { } called)
            return;
        called.SkillCharacterType = type;
        called.SetCreateCharacterSkill(parent, positionOffset, rotationOffset);
        if (parent.ChildHandle.Count > 1 && !CameraManager.Instance.PlaysShot)
            CameraManager.Instance.Look(SeenTargets(parent), [parentHandle, .. parent.ChildHandle]);
        called.RequestChangeActionSet(actionSetId, entryId, default, parent.CurrentSkillTargetList, skillManageId: 0);
    }

    static BaseStatueInfo Describe(SkillCreateCharacterTable.SkillCreateCharacterParam row, CharacterStatus caller)
    {
        var own = caller.Parameter.Statue;
        return new()
        {
            statueId = row.IsReflection ? own.statueId : row.statueId,
            modelDataList = row.IsReflection ? [own.ModelName(1)] : [row.modelId],
            name = row.IsReflection ? own.name : $"STATUE_NAME_{row.statueId}",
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
