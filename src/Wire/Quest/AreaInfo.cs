namespace Qov;

/// <summary>One area of a stage. The action battle reads its waves, the turn-based battle its settings.</summary>
public partial class AreaInfo : Record
{
    public int areaNum;
    public string areaId = "";
    [Names("scene")] public string areaScene = "";
    [Names("story")] public string areaEventId = "", endEventId = "";
    [Names("air")] public string vorlanEffectId = "";
    [Names("scene", "*_base")] public string mapId = "";
    public AreaMapTimeType dayNight, vampireDayNight;
    public int mapCamera, startCamera;
    [Names("music")] public int bgmCueId;

    /// <summary>The camera's turn, in hundredths of a degree.</summary>
    public int rotate;

    public string levelEditId = "";
    public int instanceObjType;
    public InWipeType startWipe;
    public OutWipeType endWipe;

    /// <summary>-1 for every wave.</summary>
    public int clearWaveNum;

    public int limitTime, endureTime;
    public List<WaveInfo> waveList = [];
    public MapGimmickInfo? mapGimmickInfo;
    public int mapPoint;
    [Names("formation")] public string formation = "";
    public DTBattleClearAreaType clearAreaType;
    public int limitTurn;
    public List<DTBattleAreaSettingElement> areaSettingList = [];

    public string AreaSceneName => string.IsNullOrEmpty(areaScene) ? areaId : areaScene;
}

/// <summary>One row of an area's waves: an enemy, or how the wave comes. Rows of one wave stand together.</summary>
public partial class WaveInfo : Record
{
    public string areaId = "";
    public int waveNum;

    /// <summary>"NORMAL_SET", "RESPAWN" or "TRIGGER".</summary>
    public string type = "";

    /// <summary>The scene object whose children are the spawn points, or that carries the trigger zone.</summary>
    public string pivot = "";

    /// <summary>The first spawn point among them, from 1.</summary>
    public int offset;

    public EnemyStatueInfo? enemyStatueInfo;
    public int AIId;
    public List<DropInfo> dropList = [];
    public string label = "";
    public int cutinEvent;
    public string cameraTarget = "";

    /// <summary>In milliseconds.</summary>
    public int intervalTime;

    public int spawnNum;
    public BoolType disappear, bossFlag;
}

/// <summary>An enemy of an area in the turn-based battle.</summary>
public partial class DTBattleAreaSettingElement : Record
{
    public EnemyStatueInfo? enemyStatueInfo;
    public int seq;
    public string difficultyTable = "";
    public int difficultyLevel;
    public string AiId = "";
    public bool fastStrike;
    public string enemySkillTable = "";
    public List<DropInfo> dropList = [];
    public BoolType disappear, hideEnemyInfo, bossFlag, backFlag;
}

public partial class DropInfo : Record
{
    public ServerDataType dataType;
    public string dataId = "";
    public int count;
}

/// <summary>A drop that the player won, with the enemy that it came from.</summary>
public partial class DropResultInfo : DropInfo
{
    public string areaId = "";
    public int waveNum;
    public string type = "", pivot = "";
    public int offset;
}

/// <summary>A hazard of an area: again and again it warns, then fires at the player or calls a statue.</summary>
public partial class MapGimmickInfo : Record
{
    [Names("gimmick")] public string gimmickId = "";

    /// <summary>Seconds between the throws of the dice, and the chance of each in percent.</summary>
    public int cycle, prob;

    [Names("mind")] public string predictMindId = "";
    public int breakOutTime, triggerMaxNum;
    [Names("pattern of a hazard")] public string patternId = "";
    public int bulletId;
    public List<MapGimmickBulletInfo> bulletList = [];
    public AssistStatueInfoMini? assistStatueMasterInfo;
    public int assistStatueSkillLevel;

    /// <summary>An index into the pattern's positions; 99 for any of them.</summary>
    [Plain] public int assistStatuePositionId;

    public bool IsValid => !string.IsNullOrEmpty(gimmickId);
}

public partial class MapGimmickBulletInfo : Record { public int predictbulletId, bulletId, atk, starPositionId, endPositionId; }

public enum AreaMapTimeType { Day, Night, RoomDay, RoomNight }
public enum InWipeType { Normal = 1, White, RD, LD, RU, LU, Down, Up, Part1, Part2, Part3, Part4 }
public enum OutWipeType { Normal = 1, White, RD, LD, RU, LU, Down, Up, Part1, Part2, Part3, Part4 }
public enum DTBattleClearAreaType { KILL_ALL = 1, KILL_BOSS }
