using GwSystem.GwGraphics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>Makes fighters out of statues.</summary>
public static class StatueInstances
{
    /// <summary>Bodies of those who are still to come.</summary>
    public static SpareBodies Bodies { get; } =
        new(CharacterBasePrefabPath, static (body, name) =>
        {
            body.Get<CharacterObject>()!.GetReady(name);
            body.Get<AI.QovAIController>()?.GetReady();
            body.Get<QovMotionFrameEventController>()?.GetReady();
        });

    /// <summary>Those who are still to come, by what makes them what they are.</summary>
    static readonly Dictionary<CharacterEntry, Queue<List<CharacterObject>>> expected = new(ReferenceEqualityComparer.Instance);

    /// <summary>One more who will come, ahead of his time: complete but for his place in the battle.</summary>
    public static IReadOnlyList<CharacterObject> Prepare(CharacterEntry entry)
    {
        if (!expected.TryGetValue(entry, out var same))
            expected[entry] = same = [];
        same.Enqueue(Make(entry));
        return same.Last();
    }

    /// <summary>How many stand ready.</summary>
    public static int CountExpected(CharacterEntry entry) => expected.TryGetValue(entry, out var same) ? same.Count : 0;

    /// <summary>Nobody comes any more.</summary>
    public static void ForgetSpares()
    {
        expected.Clear();
        Bodies.Clear();
    }

    /// <summary>Drafts: the main character, and the figure beside him. Nobody if the statue isn't loaded.</summary>
    static List<CharacterObject> Make(CharacterEntry entry)
    {
        var statue = entry.statueInfo;
        bool hasPair = !entry.isOnlyMain && statue.modelDataList.Count > 1;
        if (statue.modelDataList.Count == 0 || Bodies.Take(statue.personalSituationId, statue.ModelName(1)) is not { } body)
            return [];
        var second = hasPair ? Bodies.Take(statue.personalSituationId, statue.ModelName(2)) : null;
        if (hasPair && second is null)
            return [];
        List<CharacterObject> characters = [body.Get<CharacterObject>()!];
        if (second is not null)
        {
            characters.Add(second.Get<CharacterObject>()!);
            characters[0].FightWith(characters[1]);
        }
        foreach (var character in characters)
            character.Learn(entry);
        return characters;
    }

    extension(StatueObjectManager manager)
    {
        /// <summary>
        /// One for each of the statue's models: the main character, and the figure that fights beside it. Nobody if the statue isn't
        /// loaded. They are hidden until their maker shows them.
        /// </summary>
        /// <param name="created">Called for each when all of them are complete.</param>
        public List<CharacterObject> CreateStatueInstance(CharacterEntry entry, Action<CharacterObject>? created = null) =>
            manager.CreateStatueInstance(entry, static (character, created) => created?.Invoke(character), created);

        /// <inheritdoc cref="CreateStatueInstance(StatueObjectManager, CharacterEntry, Action{CharacterObject}?)"/>
        /// <param name="given">For the call, so that nothing has to be made for it.</param>
        public List<CharacterObject> CreateStatueInstance<T>(CharacterEntry entry, Action<CharacterObject, T> created, T given)
        {
            var characters = expected.TryGetValue(entry, out var same) && same.TryDequeue(out var ready) ? ready : Make(entry);
            foreach (var character in characters)
                Enter(character.Object);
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
                created(character, given);
            }
            return characters;
        }

        /// <summary>Somebody's double for a scene: he plays, and that is all. Nobody counts him, and nothing stops him.</summary>
        /// <param name="person">The number of his statue.</param>
        public CharacterObject? CreateActor(int person, string name)
        {
            if (Bodies.Take(person, name) is not { } body)
                return null;
            var actor = Enter(body);
            actor.statueCueSheetKey = new(person, SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P);
            actor.OnInitialize(specialSkillSceneCharacter: true);
            return actor;
        }

        /// <summary>With the figure beside it. False for the handle of somebody else's object.</summary>
        public bool DisposeStatueInstance(ObjectHandle handle)
        {
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is not { } character)
                return false;
            if (character is { IsMainCharacter: true, PairCharacter: { } pair })
                manager.DisposeStatueInstance(pair.Handle);
            ObjectMessage.SendMessage(ObjectMessage.Type.DeleteUnit, character.Object);
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Disappeared, character);
            EffectManager.Instance?.ObjectDisappeared(handle);
            GameObjectManager.Instance.DeleteObject(handle, GameObjectManager.ObjectType.Normal);
            return true;
        }
    }

    static CharacterObject Enter(SceneObject body)
    {
        body.Enter();
        var character = body.Get<CharacterObject>()!;
        GameObjectManager.Instance.Add(character, GameObjectManager.ObjectType.Normal);
        return character;
    }
}
