/*
 * Turns the built bytes into machine templates. Nested functions descend from template to state to
 * action and all advance one reader, so the order of their calls is the layout of the data.
 */
namespace Qov.Engine;

/// <summary>State machines as the content build leaves them: strings, the shapes of classes, then the states with their actions.</summary>
public static class MachineFile
{
    public static ReadOnlySpan<byte> Mark => "QSM1"u8;

    public static MachineTemplate[] Read(byte[] data)
    {
        var reader = SceneReader.Open(data, Mark);
        return Many(() => new MachineTemplate(Word(), Many(State)));

        // Arguments and initialisers are evaluated as written: name, actions, On, Go, Then.
        // Swapping two would misread all that follows.
        MachineState State() => new(Word(), [.. Many(Action).OfType<StateAction>()])
        {
            On = Many(Word),
            Go = Many(() => new MachineGo(Word(), Word())),
            Then = Word() is { Length: > 0 } next ? next : null,
        };

        StateAction? Action()
        {
            int shape = reader.Count();
            var action = ActionTypes.Create(reader.Shapes[shape].Type);
            // An unregistered class is logged and gives null, which State drops with OfType.
            if (action is null)
                Log.Missing("action class", reader.Shapes[shape].Type);
            reader.Members(action, shape);
            return action;
        }

        string Word() => reader.Strings[reader.Count()];

        T[] Many<T>(Func<T> read)
        {
            var items = new T[reader.Count()];
            for (int i = 0; i < items.Length; i++)
                items[i] = read();
            return items;
        }
    }
}
