using System.Buffers;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using GwSystem.GwUtil;

namespace Qov.dtbattle;

/// <summary>
/// A battle as it stands, stored on the device so that it goes on after the program was closed. Handles are new in every run:
/// those in here are translated by the members' places. It also keeps how the area began, for those who turn time back.
/// </summary>
public sealed class DTBattleBackup
{
    public sealed class CharacterData
    {
        public TeamType teamType { get; set; }
        public TeamCharacterState teamCharacterState { get; set; } = new();

        /// <summary>-1 for the assist.</summary>
        public int idxInTeam { get; set; }
        public int idxInTeamUI { get; set; }
        public ObjectHandle handle { get; set; }
        public Position position { get; set; } = new();
        public Rotation rotation { get; set; } = new();
        public CharacterStatusResumeData resumeData { get; set; } = new();
    }

    public sealed class Position
    {
        public float x { get; set; }
        public float y { get; set; }
        public float z { get; set; }
    }

    public sealed class Rotation
    {
        public float w { get; set; }
        public float x { get; set; }
        public float y { get; set; }
        public float z { get; set; }
    }

    static readonly JsonSerializerOptions options = new() { WriteIndented = true, IgnoreReadOnlyProperties = true };

    /// <summary>It is written before each turn: the buffer serves again, as do all records.</summary>
    readonly ArrayBufferWriter<byte> written = new();
    readonly Utf8JsonWriter writer;

    /// <summary>Most battles take half of it.</summary>
    const int RoomForText = 1 << 17;

    public DTBattleBackup() => writer = new(written, new() { Indented = options.WriteIndented });

    /// <summary>None in a record that was never written.</summary>
    public WrittenTime serializeTimestamp { get; set; }
    public int currentAreaIdx { get; set; } = -1;
    public ActionGaugeManager actionGaugeManager { get; set; } = new();
    public BattleLogManager battleLog { get; set; } = new();
    public ChainManager chainManager { get; set; } = new();
    public RandomState randomData { get; set; }
    public List<CharacterData> charaDataList { get; set; } = [];
    public ReversalManager reversalManager { get; set; } = new();
    public TimeStopManager timeStopManager { get; set; } = new();
    public TimeSkipManager timeSkipManager { get; set; } = new();
    public List<CharacterData> areaStartCharaDataList { get; set; } = [];
    public ActionGaugeManager areaStartActionGaugeManager { get; set; } = new();
    public ObjectHandle targetHandle { get; set; }
    public int continueCount { get; set; }

    /// <summary>Which battle it is: its stage and who fights there. Older records don't tell.</summary>
    public string battle { get; set; } = "";
    public JudgeData judgeData { get; set; } = new();

    [JsonIgnore]
    public bool IsNewData => serializeTimestamp == default;

    /// <summary>What is stored; a new record when there is nothing, or nothing that can be read.</summary>
    public static DTBattleBackup LoadBackupData() => Read(SaveDataManager.Instance?.LoadDTBattleBackupData());

    public static DTBattleBackup Read(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? new() : JsonSerializer.Deserialize<DTBattleBackup>(text, options) ?? new();
        }
        catch (Exception error) when (error is JsonException or InvalidDataException or ArgumentException)
        {
            Log.Warning($"the stored battle can't be read: {error.Message}");
            return new();
        }
    }

    /// <summary>A record of another battle would lead into a fight against nobody.</summary>
    public bool Fits(BattleSceneBaseControllerData data) => IsNewData
        || currentAreaIdx >= 0 && currentAreaIdx < data.GetAreaNum() && (battle == "" || battle == NameOf(data));

    static string NameOf(BattleSceneBaseControllerData data)
    {
        var own = GameConst.TeamMemberRoleList.Select(role => data.teamInfo?.GetStatueSetting(role)?.statueInfo?.statueId);
        var areas = data.areaInfoList.Select(static area =>
            string.Join(' ', area.areaSettingList.Select(static enemy => enemy.enemyStatueInfo?.statueId)));
        return $"{data.GetStageInfo()?.stageId}: {string.Join(' ', own)} / {string.Join(" / ", areas)}";
    }

    public string ToText() => Encoding.UTF8.GetString(Write());

    /// <summary>Its text, which is there until the next one is written.</summary>
    ReadOnlySpan<byte> Write()
    {
        written.ResetWrittenCount();
        writer.Reset();
        BackupJson.Default.DTBattleBackup.SerializeHandler!(writer, this);
        writer.Flush();
        return written.WrittenSpan;
    }

    public static void Delete() => SaveDataManager.Instance?.DeleteDTBattleBackup();

    public void Save(BattleManager battle, bool forceAreaStartSave = false)
    {
        if (written.Capacity == 0)
        {
            written.GetSpan(RoomForText);
            BackupJson.Prepare();
        }
        Update(battle, forceAreaStartSave);
        SaveDataManager.Instance?.SaveDTBattleBackupData(Write());
    }

    /// <summary>Takes the battle as it stands.</summary>
    /// <param name="force">The area begins anew here.</param>
    public void Update(BattleManager battle, bool force = false)
    {
        serializeTimestamp = new(Clock.Now);
        int area = battle.battleSceneController.currentAreaIdx;
        bool isNewArea = currentAreaIdx != area;
        currentAreaIdx = area;
        actionGaugeManager = battle.actionGaugeManager;
        battleLog = battle.battleLogManager;
        chainManager = battle.chainManager;
        reversalManager = battle.reversalManager;
        timeStopManager = battle.timeStopManager;
        timeSkipManager = battle.timeSkipManager;
        randomData = battle.GetRandom().State;
        TakeDown(battle, charaDataList);
        targetHandle = battle.TargetHandle;
        if (isNewArea || force)
        {
            TakeDown(battle, areaStartCharaDataList);
            areaStartActionGaugeManager.CopyFrom(battle.actionGaugeManager);
        }
        continueCount = battle.sceneControllData.continueCount;
        if (this.battle == "")
            this.battle = NameOf(battle.sceneControllData);
        battle.battleJudgeManager.TakeDown(judgeData);
    }

    static void TakeDown(BattleManager battle, List<CharacterData> records)
    {
        int count = 0;
        foreach (var member in battle.teamManager.Members(includeAssist: true))
        {
            if (battle.GetCharacter(member.handle) is not { } character)
                continue;
            var (position, rotation) = battle.Presentation.GetPose(member.handle);
            var record = records.Need(count++);
            record.teamType = member.teamType;
            record.teamCharacterState = member.TeamCharacterState;
            record.idxInTeam = member.TeamCharacterState.PositionIdxInTeam;
            record.idxInTeamUI = battle.Presentation.GetPanelIndex(member.handle);
            record.handle = member.handle;
            record.position.x = position.X;
            record.position.y = position.Y;
            record.position.z = position.Z;
            record.rotation.w = rotation.W;
            record.rotation.x = rotation.X;
            record.rotation.y = rotation.Y;
            record.rotation.z = rotation.Z;
            character.TakeDown(record.resumeData);
        }
        records.EndAt(count);
    }

    /// <summary>From a stored handle to the same member's in this run; what was no member of a team stands for nobody.</summary>
    Func<ObjectHandle, ObjectHandle> Translation(BattleManager battle)
    {
        var members = new Dictionary<ObjectHandle, ObjectHandle>();
        foreach (var saved in charaDataList)
            if (MemberOf(battle, saved) is { } member)
                members.TryAdd(saved.handle, member.handle);
        return handle => members.GetValueOrDefault(handle);
    }

    static TeamCharacterInfo? MemberOf(BattleManager battle, CharacterData saved)
    {
        var team = battle.teamManager.GetTeamInfo(saved.teamType);
        return saved.idxInTeam >= 0 ? team.GetTeamCharacterInfo(saved.idxInTeam) : team.assistCharacter;
    }

    /// <summary>Puts a battle whose area has been set up where the stored one stood.</summary>
    public void LoadAfter(BattleManager battle)
    {
        var translate = Translation(battle);
        bool hasContinued = battle.sceneControllData.continueCount != continueCount;
        battle.actionGaugeManager.Load(actionGaugeManager, translate);
        areaStartActionGaugeManager.UpdateObjHandle(translate);
        battle.battleLogManager.Load(battleLog, translate);
        battle.chainManager.Load(chainManager, translate);
        if (randomData != default)
            battle.GetRandom().State = randomData; // after the gauges, which have drawn

        foreach (var saved in charaDataList)
        {
            saved.resumeData.LoadInit(translate);
            if (MemberOf(battle, saved) is not { } member || battle.GetCharacter(member.handle) is not { } character)
                continue;
            member.LoadInit(saved.teamCharacterState);
            character.Resume(saved.resumeData, calmivor: false);
        }
        battle.LoadManagers(this, translate);
        battle.TargetHandle = translate(targetHandle);
        battle.battleJudgeManager.LoadSaveData(judgeData);
        if (hasContinued)
            battle.TakeUpAgain(); // paid for, and the program ended before it was done
        foreach (var saved in charaDataList)
            if (MemberOf(battle, saved) is { } member && battle.GetCharacter(member.handle) is not null)
                Place(battle, member, saved);
        foreach (var saved in areaStartCharaDataList)
            saved.resumeData.LoadInit(translate);
    }

    /// <summary>Everybody's panel stands again where the player last saw it.</summary>
    public void ShowPanels(BattleManager battle)
    {
        foreach (var saved in charaDataList)
            if (saved.idxInTeamUI >= 0 && MemberOf(battle, saved) is { } member)
                battle.UpdateTeamUI(member, saved.idxInTeamUI);
    }

    static void Place(BattleManager battle, TeamCharacterInfo member, CharacterData saved)
    {
        battle.Show(CharacterProxyEventType.SetPosCharacter, new CharacterMoveCommand
        {
            handle = member.handle,
            pos = new Vector3(saved.position.x, saved.position.y, saved.position.z),
            rotate = new Quaternion(saved.rotation.x, saved.rotation.y, saved.rotation.z, saved.rotation.w),
        });
        battle.Show(CharacterProxyEventType.CharaShow, new CharacterShowCommand { handle = member.handle, show = member.IsFront });
        if (member.TeamCharacterState.DeadTiming == DTBattleDeadTiming.Alive)
            return;
        if (member.enemyInfo is { disappear: BoolType.False })
            battle.Show(CharacterProxyEventType.DeadCharacter, new BattleCharacterBaseCommand { handle = member.handle });
        else
            battle.Show(CharacterProxyEventType.ResumeDownAction, member.handle);
    }

    /// <summary>Turns everybody back to how the area began.</summary>
    public void LoadCalmivorn(BattleManager battle)
    {
        if (areaStartCharaDataList.Count == 0)
            return;
        battle.actionGaugeManager.Load(areaStartActionGaugeManager, static handle => handle);
        foreach (var saved in areaStartCharaDataList)
            if (battle.teamManager.GetTeamInfo(saved.teamType)
                .GetTeamCharacterInfo(saved.teamCharacterState.PositionIdxInTeam) is { } member)
                battle.GetCharacter(member.handle)?.Resume(saved.resumeData, calmivor: true);
    }
}

/// <summary>Code that writes a stored battle: unlike the serializer it takes no memory.</summary>
[JsonSourceGenerationOptions(WriteIndented = true, IgnoreReadOnlyProperties = true,
    GenerationMode = JsonSourceGenerationMode.Serialization)]
[JsonSerializable(typeof(DTBattleBackup))]
sealed partial class BackupJson : JsonSerializerContext
{
    /// <summary>What it knows of each type it learns when it first meets one: better now than in the midst of a fight.</summary>
    public static void Prepare()
    {
        foreach (var type in typeof(BackupJson).GetProperties())
            type.GetValue(Default);
    }
}
