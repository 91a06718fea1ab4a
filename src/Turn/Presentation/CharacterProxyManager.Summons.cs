/*
 * Gives characters their proxies and models, either on the spot or from spares put together
 * beforehand. PrepareCalled fills the spares from the callers' own actions, and
 * StartCreateSkillCharacter takes a fitting one or falls back to CreateFigure. Both ways lead to
 * the same state: the proxy in characterProxyList, the model in models under the same handle, then
 * Init. Spares not yet taken are in neither collection, so ClearSpares has to dispose of them.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov.dtbattle;

// Bodies for those who fight, and for those whom a skill calls.
public partial class CharacterProxyManager
{
    /// <summary>Needs the statue's resources. Null if its model isn't there.</summary>
    CharacterProxy? CreateFigure(ObjectHandle handle, BaseStatueInfo statue)
    {
        var proxy = CreateBody(handle, statue.personalSituationId, statue.ModelName(1), CharacterAttribute.Default, VoiceOf(statue));
        proxy?.Init(statue);
        return proxy;
    }

    static StatueCueSheetKey VoiceOf(BaseStatueInfo statue) =>
        new(statue.personalSituationId, SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P);

    /// <summary>A double for a scene of its own, where the original stands or beside it. It fights nobody.</summary>
    /// <param name="place">As the original sees it.</param>
    public CharacterProxy? CreateActor(CharacterProxy original, int person, string model, CharacterAttribute attribute, Vector3 place)
    {
        if (original.GetCharacterObject() is not { } body
            || CreateBody(TeamManager.CreateHandle(), person, model, attribute,
                original.StatueCueSheetKey with { personalSituationId = person }) is not { } actor)
            return null;
        actor.Init(original);
        // The place is turned by the original's start rotation, then added to where his body is
        // now. After a half turn about Y, a place of (0, 0, 2) lies 2 behind him along the world's
        // Z.
        actor.GetCharacterObject()?.SetPose(body.Position + Vector3.Transform(place, original.StartRotation), original.StartRotation);
        actor.SetupCutSceneActorMode();
        return actor;
    }

    CharacterProxy? CreateBody(ObjectHandle handle, int person, string model, CharacterAttribute attribute, StatueCueSheetKey voice)
    {
        string archive = GetStatueModelAssetBundleName(person);
        // Looked up before the proxy is made, so a missing model leaves no proxy without a body.
        if (ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{model}.fbx") is not SceneObject figure)
        {
            Log.Missing("figure", $"{archive}: {model}");
            return null;
        }
        // A handle that is known already keeps its proxy and attribute; only the voice and the
        // model are replaced.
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
            || SkillCreateCharacterTable.GetParameter(type) is not { } row)
            return;
        var called = TakeSpare(parentHandle, type)
            ?? CreateFigure(TeamManager.CreateHandle(), Describe(row, caller.Status.Parameter.Statue));
        if (called is null)
            return;
        called.SkillCharacterType = type;
        called.SetCreateCharacterSkill(parent, positionOffset, rotationOffset);
        // From the second called figure on, the camera takes in the caller and all his called
        // ones, unless a shot is playing. The span points into the shared acting list, which the
        // next call refills.
        if (parent.ChildHandle.Count > 1 && !CameraManager.Instance.PlaysShot)
        {
            acting.Clear();
            acting.Add(parentHandle);
            acting.AddRange(parent.ChildHandle);
            CameraManager.Instance.Look(SeenTargets(parent), CollectionsMarshal.AsSpan(acting));
        }
        // He gets the caller's target list, so an action of his that means TARGET means those the
        // caller's skill is for.
        called.RequestChangeActionSet(actionSetId, entryId, default, parent.CurrentSkillTargetList, skillManageId: 0);
    }

    /// <summary>Somebody, and whom his skill has called.</summary>
    readonly List<ObjectHandle> acting = new(MostInATeam);

    /// <summary>
    /// A reflection takes id, name and first model from its caller, anybody else from the row.
    /// Rarity, type and levels are the caller's in both cases, and hp, atk and def are worked out
    /// from his by the row's rates.
    /// </summary>
    static BaseStatueInfo Describe(SkillCreateCharacterTable.SkillCreateCharacterParam row, BaseStatueInfo own) =>
        new()
        {
            statueId = row.IsReflection ? own.statueId : row.statueId,
            modelDataList = row.IsReflection ? [own.ModelName(1)] : [row.modelId],
            name = row.IsReflection ? own.name : $"STATUE_NAME_{row.statueId}",
            rare = own.rare,
            statueType = own.statueType,
            level = own.level,
            maxLevel = own.maxLevel,
            hp = SkillCreateCharacterTable.Share(own.hp, row.hpRate),
            atk = SkillCreateCharacterTable.Share(own.atk, row.atkRate),
            def = SkillCreateCharacterTable.Share(own.def, row.defRate),
        };

    // Those whom skills will call, put together while the area loads. Each serves once; when there are no more, one is made as he comes

    readonly record struct Spare(ObjectHandle Caller, SkillCharacterType Type, BaseStatueInfo Statue, CharacterProxy Proxy,
        SceneObject Body);

    /// <summary>
    /// Filled while loading, emptied one by one as skills call.
    /// </summary>
    readonly List<Spare> spares = [];

    static readonly SpareBodies bodies = new(DTCharacterBasePrefabPath, static (body, _) =>
    {
        // The base prefab must have a CharacterObject, or this throws; the motion event controller
        // may be missing.
        body.Get<CharacterObject>()!.SetBoundsUpdateEnable(true);
        body.Get<QovMotionFrameEventController>()?.GetReady();
        body.Add<CharacterTimelineController>();
    });

    /// <returns>Their bodies.</returns>
    public IEnumerable<SceneObject> PrepareCalled(BattleManager battle)
    {
        const int Times = 2; // a skill in one area
        ClearSpares();
        // Prepare adds to spares only, never to characterProxyList, which keeps this loop over
        // Proxies valid. A caller with two creating actions gets up to four spares, two for each.
        foreach (var caller in Proxies)
            foreach (var (_, call) in StatueActionResourceManager.Instance.GetOwnActions<DoCreateSkillCharacter>(caller.CharacterId))
                for (int i = 0; i < Times; i++)
                    if (battle.teamManager.GetTeamCharacterInfo(caller.Handle) is { } member
                        && SkillCreateCharacterTable.GetParameter(call.type) is { } row)
                        Prepare(battle, caller.Handle, call.type, Describe(row, member.statueInfo));
        // Room is made while loading, so that taking a spare doesn't make the collections grow in
        // the midst of battle.
        characterProxyList.EnsureCapacity(Proxies.Count + spares.Count);
        models.EnsureCapacity(models.Count + spares.Count);
        Scenes.FindObject(GameConst.CharacterRootName)?.Expect(spares.Count);
        // Evaluated lazily: go through it before a spare is taken or cleared, as a change to the
        // list during the walk throws.
        return spares.Select(static spare => spare.Body);
    }

    void Prepare(BattleManager battle, ObjectHandle caller, SkillCharacterType type, BaseStatueInfo statue)
    {
        string model = statue.ModelName(1);
        // Without a body no spare is kept, and the figure is made when the skill calls it.
        if (bodies.Take(statue.personalSituationId, model) is not { } body)
            return;
        // Made directly, since CreateCharacterProxy would register it and Each would step it
        // before it is called.
        var proxy = new CharacterProxy(TeamManager.CreateHandle(), CharacterAttribute.Default, model)
        {
            StatueCueSheetKey = VoiceOf(statue),
        };
        proxy.Expect(battle);
        spares.Add(new(caller, type, statue, proxy, body));
    }

    CharacterProxy? TakeSpare(ObjectHandle caller, SkillCharacterType type)
    {
        for (int i = spares.Count - 1; i >= 0; i--)
        {
            var (whose, kind, statue, proxy, body) = spares[i];
            if (whose != caller || kind != type)
                continue;
            // From here on the manager's own collections hold him, and DisposeCharacter clears him
            // away instead of ClearSpares.
            spares.RemoveAt(i);
            characterProxyList.Add(proxy.Handle.Id, proxy);
            body.Enter(Scenes.FindObject(GameConst.CharacterRootName));
            // The model is registered before Init, the same order as in CreateFigure.
            AddModel(proxy.Handle, body.Get<CharacterObject>()!);
            proxy.Init(statue);
            return proxy;
        }
        return null;
    }

    void ClearSpares()
    {
        foreach (var spare in spares)
            spare.Proxy.Dispose();
        spares.Clear();
    }
}
