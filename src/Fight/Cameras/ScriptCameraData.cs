using System.Numerics;

namespace Qov;

/// <summary>One step of a shot: from its node to the next one's.</summary>
[Authored]
public sealed partial class ScriptCameraParamSetData
{
    public string cameraNode = "";
    public float sec = 1;

    /// <summary>How much of the way to where it should be the camera goes in a frame.</summary>
    public float inter = 0.3f;

    /// <summary>Whose place it stands at, and whom it looks at: one of the shot's four.</summary>
    public int targetIDBase = 0, targetIDLookat = 0;
}

/// <summary>A shot that was written for a moment.</summary>
[Authored]
public sealed partial class ScriptCameraParamSet
{
    public int cameraID = 0;

    /// <summary>1: it begins where it should be, without a way there.</summary>
    public float beginInter = 1;

    /// <summary>For whoever takes the camera over.</summary>
    public float endInter = 1;

    /// <summary>It may stay where it ends.</summary>
    public bool flagMaintain;

    /// <summary>It goes along with the one at whose place it stands, and turns after the one it looks at.</summary>
    public bool flagBindBase = true, flagBindLookat = true;

    /// <summary>It begins where the camera is.</summary>
    public bool flagNowConnect;

    /// <summary>It doesn't care which way its target looks.</summary>
    public bool flagWorldSet;

    /// <summary>Its place turns with the target, the arm on which it stands doesn't.</summary>
    public bool flagForcusAhead;

    /// <summary>It stays at the places that everybody had at its beginning.</summary>
    public bool flagNotUpdateBonePosition;

    public bool flagNotInter;
    public List<ScriptCameraParamSetData> dataList = [];
}

/// <summary>
/// Where a camera stands. The first node of a shot is a pose, each further one tells by how much it differs from the one before.
/// </summary>
[Authored]
public sealed partial class ScriptCameraParamNode
{
    public string id = "";
    public CharacterBoneList.Bone baseBoneID = CharacterBoneList.Bone.NULL, lookatBoneID = CharacterBoneList.Bone.NULL;

    /// <summary>Of the arm on which the camera stands: pitch, turn, roll.</summary>
    public Vector3 rotate = default;

    public float perspective = 0, length = 0;
    public Vector3 baseOffset = default, lookatOffset = default;

    /// <summary>Becomes the pose to which a node leads.</summary>
    /// <param name="from">The pose before it; without one the node is a pose itself.</param>
    /// <param name="mirrored">With left and right changed.</param>
    internal void Follow(ScriptCameraParamNode? from, ScriptCameraParamNode node, bool mirrored)
    {
        float side = mirrored ? -1 : 1;
        id = node.id;
        baseBoneID = node.baseBoneID;
        lookatBoneID = node.lookatBoneID;
        rotate = (from?.rotate ?? default) + node.rotate * new Vector3(1, side, 1);
        perspective = (from?.perspective ?? 0) + node.perspective;
        length = (from?.length ?? 0) + node.length;
        baseOffset = (from?.baseOffset ?? default) + node.baseOffset * new Vector3(side, 1, 1);
        lookatOffset = (from?.lookatOffset ?? default) + node.lookatOffset * new Vector3(side, 1, 1);
    }
}

[Authored]
public sealed partial class ScriptCameraParamSetAsset
{
    public List<ScriptCameraParamSet> listData = [];
}

[Authored]
public sealed partial class ScriptCameraParamNodeAsset
{
    public List<ScriptCameraParamNode> listData = [];
}
