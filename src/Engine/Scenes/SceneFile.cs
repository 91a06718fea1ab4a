namespace Qov.Engine;

/// <summary>What stands before each value of a scene file, so that a value that nobody takes any more can be passed over.</summary>
public enum SceneValue : byte { Null, False, True, Whole, Float, Double, Text, Floats, Object, Component, Elsewhere, Record, List }

/// <summary>
/// A scene as the content build leaves it: strings, the shapes of classes, the tree of objects, then the members of their
/// components. References are numbers. Building the scene from it needs no search and no reflection.
/// </summary>
public sealed class SceneFile
{
    public static ReadOnlySpan<byte> Mark => "QSC1"u8;

    readonly byte[] data;
    readonly string[] strings;
    readonly SceneShape[] shapes;
    readonly int body;

    public SceneFile(byte[] data)
    {
        var reader = SceneReader.Open(data, Mark);
        this.data = data;
        strings = reader.Strings;
        shapes = reader.Shapes;
        body = reader.Position;
    }

    /// <summary>Puts the objects into the scene, wired; no hook has run yet.</summary>
    public void Build(Scene scene)
    {
        var reader = new SceneReader(data, body) { SceneName = scene.Name, Strings = strings, Shapes = shapes };
        var objects = reader.Objects = new SceneObject[reader.Count()];
        var components = reader.Components = new Component?[reader.Count()];
        var kinds = new int[components.Length];
        int next = 0;
        for (int i = 0; i < objects.Length; i++)
        {
            int parent = reader.Count();
            var item = objects[i] = new SceneObject(strings[reader.Count()], parent == 0 ? null : objects[parent - 1], scene);
            var has = (ObjectParts)reader.Byte();
            if ((has & ObjectParts.Hidden) != 0)
                item.Active = false;
            if ((has & ObjectParts.Layer) != 0)
                item.Layer = reader.Byte();
            if ((has & ObjectParts.Place) != 0)
            {
                item.LocalPosition = reader.Vector3();
                item.LocalAngles = reader.Vector3();
                item.LocalScale = reader.Vector3();
            }
            if ((has & ObjectParts.Area) != 0)
                reader.Members(item.NeedArea(), reader.Count());
            for (int count = reader.Count(); count > 0; count--)
            {
                string type = shapes[kinds[next] = reader.Count()].Type;
                if (ComponentTypes.Create(type) is { } component)
                    item.Add(components[next] = component);
                else
                    Log.Missing("component class", type);
                next++;
            }
        }
        for (int i = 0; i < components.Length; i++)
        {
            reader.Owner = components[i];
            reader.Members(components[i], kinds[i]);
        }
    }

    /// <summary>
    /// The one object that it holds, for others to copy. It lies in no loaded scene and gets no hooks, so it may be made on any thread.
    /// </summary>
    public SceneObject BuildTemplate(string name)
    {
        var nowhere = new Scene(name);
        Build(nowhere);
        return nowhere.Roots[0];
    }

    [Flags]
    public enum ObjectParts : byte { None, Hidden = 1, Layer = 2, Place = 4, Area = 8 }
}

/// <summary>A class and those of its members that the file gives values to.</summary>
sealed class SceneShape(string type, string[] members)
{
    int[]? numbers;

    public string Type => type;
    public string[] Members => members;

    /// <summary>The members' numbers in the class as it is now; -1 for one that it has lost.</summary>
    public int[] NumbersIn(IAuthored item)
    {
        if (numbers is null)
        {
            numbers = new int[members.Length];
            for (int i = 0; i < numbers.Length; i++)
                if ((numbers[i] = item.NumberOf(members[i])) < 0)
                    Log.Missing("authored member", $"{type}.{members[i]}");
        }
        return numbers;
    }
}
