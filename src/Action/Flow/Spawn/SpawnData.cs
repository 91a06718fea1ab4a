namespace Qov;

/// <summary>One enemy of a wave: who he is, where he comes in, and who stands for him now.</summary>
/// <param name="bossIdx">Counts the bosses from the end of the area's list; -1 for nobody special.</param>
/// <param name="stayIdx">Counts those alike who stay where they fell.</param>
public sealed class SpawnData(WaveInfo row, int bossIdx, int stayIdx)
{
    readonly List<SceneObject> pivotObjList = [], cameraOutofObjList = [];

    /// <summary>His own dice: whether others come back changes nothing for him.</summary>
    readonly Random random = new(Random.Shared.Next());

    SceneObject? initPivotObj;
    int replaced;

    public WaveInfo Row => row;
    public bool IsBoss => row.bossFlag == BoolType.True;

    /// <summary>He leaves the stage when he has fallen.</summary>
    public bool Disappears => row.disappear != BoolType.True;

    /// <summary>What he leaves behind, each time that he falls.</summary>
    public List<DropResultInfo> Drops { get; } = row.dropList.ConvertAll(drop => new DropResultInfo
    {
        areaId = row.areaId, waveNum = row.waveNum, type = row.type, pivot = row.pivot, offset = row.offset,
        dataType = drop.dataType, dataId = drop.dataId, count = drop.count,
    });

    /// <summary>What he is, each time that he comes. Null if nobody is meant.</summary>
    public CharacterEntry? Entry => field ??= row.enemyStatueInfo is not { } statue ? null : new(statue, CharacterSide.Enemy)
    {
        aiId = row.AIId,
        statueCueSheetKey = new(statue.personalSituationId, VoiceGroup),
    };

    /// <summary>Invalid before he has come for the first time.</summary>
    public ObjectHandle createObjectHandle { get; private set; }

    public CharacterObject? Character => GameObjectManager.Instance.GetObject<CharacterObject>(createObjectHandle);

    public void Init()
    {
        if (Scenes.FindObject(row.pivot) is not { } pivot)
            return;
        pivotObjList.AddRange(pivot.Children);
        cameraOutofObjList.EnsureCapacity(pivotObjList.Count);
        initPivotObj = row.offset >= 1 && row.offset <= pivotObjList.Count ? pivotObjList[row.offset - 1] : null;
    }

    /// <summary>Where he comes in for the first time; whoever has no such place comes anywhere.</summary>
    public SceneObject? FirstPlace => initPivotObj;

    /// <summary>Somebody who comes back appears where nobody looks, if he can.</summary>
    public SceneObject? GetRespawnPivotObj()
    {
        cameraOutofObjList.Clear();
        foreach (var place in pivotObjList)
            if (CameraManagerProxy.CurrentManager?.IsScreenOut(place.Position) == true)
                cameraOutofObjList.Add(place);
        var places = cameraOutofObjList.Count > 0 ? cameraOutofObjList : pivotObjList;
        return places.Count > 0 ? places[random.Range(0, places.Count - 1)] : null;
    }

    public void SetCreateObject(CharacterObject character)
    {
        if (createObjectHandle.Valid)
            replaced++;
        createObjectHandle = character.Handle;
    }

    public int GetDeadObjNum() => replaced + (createObjectHandle.Valid && (Character?.Status?.IsDead() ?? true) ? 1 : 0);

    /// <summary>Who may speak when many want to.</summary>
    public SoundVoiceLimitGroup VoiceGroup => (IsBoss, bossIdx, stayIdx) switch
    {
        (true, 0, _) => SoundVoiceLimitGroup.VLG_BATTLE_BOSS1,
        (true, 1, _) => SoundVoiceLimitGroup.VLG_BATTLE_BOSS2,
        (false, _, 0) => SoundVoiceLimitGroup.VLG_BATTLE_BOSS3,
        (false, _, 1) => SoundVoiceLimitGroup.VLG_BATTLE_BOSS4,
        (false, _, 2) => SoundVoiceLimitGroup.VLG_BATTLE_BOSS5,
        _ => SoundVoiceLimitGroup.VLG_BATTLE_ENEMY,
    };
}
