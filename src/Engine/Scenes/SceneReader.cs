using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Qov.Engine;

/// <summary>Hands the values of a scene file to the members that take them. The generator writes the calls.</summary>
public sealed class SceneReader
{
    readonly byte[] data;
    int at;

    internal SceneReader(byte[] data, int at) => (this.data, this.at) = (data, at);

    /// <summary>
    /// Begins a file that scenes or others of their kind were written to: reads its strings and the shapes of its classes.
    /// </summary>
    internal static SceneReader Open(byte[] data, ReadOnlySpan<byte> mark)
    {
        if (!data.AsSpan().StartsWith(mark))
            throw new InvalidDataException($"this is no file that begins with {Encoding.UTF8.GetString(mark)}");
        var reader = new SceneReader(data, mark.Length);
        string[] strings = new string[reader.Count()];
        for (int i = 0; i < strings.Length; i++)
            strings[i] = reader.RawString();
        var shapes = new SceneShape[reader.Count()];
        for (int i = 0; i < shapes.Length; i++)
        {
            shapes[i] = new SceneShape(strings[reader.Count()], new string[reader.Count()]);
            for (int member = 0; member < shapes[i].Members.Length; member++)
                shapes[i].Members[member] = strings[reader.Count()];
        }
        return new SceneReader(data, reader.at) { Strings = strings, Shapes = shapes };
    }

    internal string SceneName { get; init; } = "";
    internal string[] Strings { get; init; } = [];
    internal SceneShape[] Shapes { get; init; } = [];
    internal SceneObject[] Objects { get; set; } = [];
    internal Component?[] Components { get; set; } = [];
    internal int Position => at;

    /// <summary>The component whose members are read.</summary>
    internal Component? Owner { get; set; }

    /// <summary>One that gives a single reference, or none.</summary>
    internal static SceneReader Holding(SceneObject? item) =>
        item is null ? new([(byte)SceneValue.Null], 0) : new([(byte)SceneValue.Object, 0], 0) { Objects = [item] };

    // One value each; a value of another kind is told in the log and passed over

    public bool Truth() => Next(SceneValue.True, SceneValue.False) == SceneValue.True;

    /// <summary>A whole number or an enumeration.</summary>
    public long Whole() => Next(SceneValue.Whole) == SceneValue.Whole ? Long() : 0;

    public double Real() => Next(SceneValue.Float, SceneValue.Double) switch
    {
        SceneValue.Float => Float(),
        SceneValue.Double => BinaryPrimitives.ReadDoubleLittleEndian(Take(8)),
        _ => 0,
    };

    public string Text() => Next(SceneValue.Text) == SceneValue.Text ? Strings[Count()] : "";

    /// <summary>A vector, colour or whatever else is made of floats.</summary>
    public T Floats<T>() where T : unmanaged
    {
        T value = default;
        if (Next(SceneValue.Floats) == SceneValue.Floats)
        {
            var bytes = Take(data[at++] * sizeof(float));
            if (bytes.Length == Unsafe.SizeOf<T>())
                value = MemoryMarshal.Read<T>(bytes);
        }
        return value;
    }

    /// <summary>A scene object, or a component by its class or an interface.</summary>
    public T Reference<T>() where T : class
    {
        object? found = Next(SceneValue.Object, SceneValue.Component, SceneValue.Null) switch
        {
            SceneValue.Object => Objects[Count()],
            SceneValue.Component => Components[Count()],
            _ => null,
        };
        if (found is SceneObject item && typeof(T) != typeof(SceneObject) && typeof(T) != typeof(object))
            found = item.Get<T>(); // from another scene, which the build doesn't number
        if (found is not null and not T)
            Log.Error($"scene {SceneName}: {found} is no {typeof(T).Name}");
        return (found as T)!;
    }

    /// <summary>A picture, sound or whatever else is loaded by its name.</summary>
    public T Asset<T>() where T : class
    {
        if (Next(SceneValue.Text) != SceneValue.Text)
            return null!;
        string name = Strings[Count()];
        if (Scenes.FindAsset(typeof(T), name) is T found)
            return found;
        Log.Missing(typeof(T).Name.ToLowerInvariant(), name);
        return null!;
    }

    public T Record<T>() where T : IAuthored, new()
    {
        IAuthored item = new T(); // boxed if it is a struct, so that its members stay in it
        if (Next(SceneValue.Record) == SceneValue.Record)
            Members(item, Count());
        return (T)item;
    }

    /// <summary>What an action is given: a value, or the name of a variable, written as "$name".</summary>
    public Var<T> Var<T>(Func<SceneReader, T> read)
    {
        int start = at;
        if ((SceneValue)data[at] == SceneValue.Text && Text() is ['$', .. var name])
            return new Var<T>(default!, name);
        at = start;
        return new Var<T>(read(this));
    }

    public T[] Array<T>(Func<SceneReader, T> read)
    {
        if (Next(SceneValue.List) != SceneValue.List)
            return [];
        var items = new T[Count()];
        for (int i = 0; i < items.Length; i++)
            items[i] = read(this);
        return items;
    }

    public List<T> List<T>(Func<SceneReader, T> read) => [.. Array(read)];

    /// <summary>For a member whose type is a parameter of its class.</summary>
    public T Any<T>()
    {
        object? value = (SceneValue)data[at] switch
        {
            SceneValue.True or SceneValue.False => Truth(),
            SceneValue.Whole when typeof(T).IsEnum => Enum.ToObject(typeof(T), Whole()),
            SceneValue.Whole => Convert.ChangeType(Whole(), typeof(T)),
            SceneValue.Float or SceneValue.Double => Convert.ChangeType(Real(), typeof(T)),
            SceneValue.Text => Text(),
            _ => Reference<object>(),
        };
        return value is T fits ? fits : default!;
    }

    /// <summary>A record's members, or a component's; without an item they are passed over.</summary>
    internal void Members(IAuthored? item, int shape)
    {
        var numbers = item is null ? null : Shapes[shape].NumbersIn(item);
        for (int count = Count(); count > 0; count--)
        {
            int member = Count();
            bool isTaken = numbers is not null && numbers[member] >= 0;
            if (isTaken && (SceneValue)data[at] == SceneValue.Elsewhere)
            {
                at++;
                SceneLinks.Add(Owner!, item!, numbers![member], Strings[Count()], Strings[Count()]);
            }
            else if (isTaken)
                item!.ReadMember(numbers![member], this);
            else
                Skip();
        }
    }

    SceneValue Next(SceneValue wanted, SceneValue or = default, SceneValue orElse = default)
    {
        var kind = (SceneValue)data[at];
        if (kind == wanted || kind != default && (kind == or || kind == orElse))
        {
            at++;
            return kind;
        }
        if (kind != SceneValue.Null)
            Log.Error($"scene {SceneName}: {kind} where the class wants {wanted}; build the content again");
        Skip();
        return SceneValue.Null;
    }

    void Skip()
    {
        switch ((SceneValue)data[at++])
        {
            case SceneValue.Whole: Long(); break;
            case SceneValue.Float: at += 4; break;
            case SceneValue.Double: at += 8; break;
            case SceneValue.Text or SceneValue.Object or SceneValue.Component: Count(); break;
            case SceneValue.Elsewhere: Count(); Count(); break;
            case SceneValue.Floats: at += 1 + data[at] * sizeof(float); break;
            case SceneValue.Record: Members(null, Count()); break;
            case SceneValue.List:
                for (int count = Count(); count > 0; count--)
                    Skip();
                break;
        }
    }

    // The parts that values are made of

    internal byte Byte() => data[at++];

    internal int Count() => (int)Packed();

    long Long()
    {
        ulong value = Packed();
        return (long)(value >> 1) ^ -(long)(value & 1);
    }

    ulong Packed()
    {
        ulong value = 0;
        for (int shift = 0; ; shift += 7)
        {
            byte part = data[at++];
            value |= (ulong)(part & 0x7F) << shift;
            if (part < 0x80)
                return value;
        }
    }

    float Float() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    internal Vector3 Vector3() => new(Float(), Float(), Float());

    internal string RawString() => Encoding.UTF8.GetString(Take(Count()));

    ReadOnlySpan<byte> Take(int length)
    {
        at += length;
        return data.AsSpan(at - length, length);
    }
}
