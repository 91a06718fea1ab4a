namespace Qov;

/// <summary>The bones of one figure, to hang something on or to know where they are.</summary>
public sealed class CharacterBoneTransformTable
{
    static readonly int[] names = [.. Enum.GetNames<CharacterBoneList.Bone>().Select(static name => HashString.Hash(name))];

    readonly Dictionary<int, SceneObject> bones = [];

    /// <summary>Takes in the root bone and all below it. Of two with the same name the first counts.</summary>
    public void Setup(SceneObject model, string rootName)
    {
        bones.Clear();
        if ((model.Name == rootName ? model : model.FindDeep(rootName)) is { } root)
            Add(root);

        void Add(SceneObject bone)
        {
            bones.TryAdd(HashString.Hash(bone.Name), bone);
            foreach (var child in bone.Children)
                Add(child);
        }
    }

    /// <summary>Nothing if the figure has no such bone.</summary>
    public SceneObject? GetBoneTransform(CharacterBoneList.Bone bone) =>
        bones.TryGetValue(names[(int)bone], out var found) && found.Exists() ? found : null;
}
