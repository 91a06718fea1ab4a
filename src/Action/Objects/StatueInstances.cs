using GwSystem.GwGraphics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>Makes fighters out of statues.</summary>
public static class StatueInstances
{
    extension(StatueObjectManager manager)
    {
        /// <summary>
        /// One for each of the statue's models: the main character, and the figure that fights beside it. Nobody if the statue isn't
        /// loaded. They are hidden until their maker shows them.
        /// </summary>
        /// <param name="created">Called for each when all of them are complete.</param>
        public List<CharacterObject> CreateStatueInstance(CharacterEntry entry, Action<CharacterObject>? created = null)
        {
            if (ResourceManager.Instance.LoadInAppAsset(CharacterBasePrefabPath) is not SceneObject template)
                return [];
            string archive = GetStatueModelAssetBundleName(entry.statueInfo.personalSituationId);
            var names = entry.statueInfo.modelDataList.Take(entry.isOnlyMain ? 1 : 2).ToArray();
            var models = Array.ConvertAll(names, name =>
                ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{name}.fbx") as SceneObject);
            if (Array.Exists(models, static model => model is null))
                return [];
            var characters = names.Zip(models, (name, model) => Create(template, name, model!)).ToList();
            if (characters is [var main, var pair])
                main.FightWith(pair);
            foreach (var character in characters)
            {
                character.SetFromServerData(entry);
                character.OnInitialize(specialSkillSceneCharacter: false);
                if (!character.IsMainCharacter)
                    character.SetVisibility(false); // until its own action sets show it
            }
            foreach (var character in characters)
            {
                BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Spawn, character);
                created?.Invoke(character);
            }
            return characters;
        }

        /// <summary>Somebody's double for a scene: he plays, and that is all. Nobody counts him, and nothing stops him.</summary>
        /// <param name="person">The number of his statue.</param>
        public CharacterObject? CreateActor(int person, string name)
        {
            string archive = GetStatueModelAssetBundleName(person);
            if (ResourceManager.Instance.LoadInAppAsset(CharacterBasePrefabPath) is not SceneObject template
                || ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{name}.fbx") is not SceneObject model)
                return null;
            var actor = Create(template, name, model);
            actor.OnInitialize(specialSkillSceneCharacter: true);
            return actor;
        }

        /// <summary>False for the handle of somebody else's object.</summary>
        public bool DisposeStatueInstance(ObjectHandle handle)
        {
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is not { } character)
                return false;
            ObjectMessage.SendMessage(ObjectMessage.Type.DeleteUnit, character.Object);
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Disappeared, character);
            EffectManager.Instance?.ObjectDisappeared(handle);
            GameObjectManager.Instance.DeleteObject(handle, GameObjectManager.ObjectType.Normal);
            return true;
        }
    }

    /// <summary>The figure hangs below the character under the same name.</summary>
    static CharacterObject Create(SceneObject template, string name, SceneObject model) =>
        (CharacterObject)GameObjectManager.Instance.CreateObject(template, null, GameObjectManager.ObjectType.Normal, made =>
        {
            var figure = model.Copy(made);
            made.Name = figure.Name = name;
            var character = made.Get<CharacterObject>()!;
            character.SetCharacterId(name);
            character.BoneTable.Setup(figure, "NULL");
            character.OwnMaterials();
        })!;
}
