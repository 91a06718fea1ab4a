using Qov.Server;
using Qov.Tests;

namespace Qov.dtbattle.Bench;

/// <summary>The game's own server with the tables as they stand in content now, one player, and a clock that others move.</summary>
sealed class PlayServer : IDisposable
{
    /// <summary>Who lends a hand: one of those whom everybody knows from the start.</summary>
    public const string Friend = "100000001";

    /// <summary>As HardwareConst names a device on which the game began.</summary>
    const string Device = "0123456789abcdef0123456789abcdef";

    static readonly HttpClient http = new();

    readonly string folder = Directory.CreateTempSubdirectory("qov-balance").FullName;
    readonly LocalServer server;
    string uuid = "", session = "";

    /// <param name="opensAll">Every stage can be begun.</param>
    /// <param name="seed">Of all its dice: the same player with the same one draws the same statues.</param>
    /// <param name="begins">A Tuesday evening, unless it matters.</param>
    public PlayServer(bool opensAll = false, int seed = 1, DateTime? begins = null)
    {
        Now = begins ?? new(2030, 1, 1, 20, 0, 0);
        Tests.TurnWorld.UseTables();
        AbilityDataTable.UseInActionBattles(GameTables.Table<AbilityDataTable>("ability_data_table")); // what assists bring is there, too
        AssistAbilityConditionTableData.Use(GameTables.Table<AssistAbilityConditionTableData>("assist_ability_condition_table"));
        TeamRankTable.Use(GameTables.Table<TeamRankTable>("team_rank_table"));
        AffectGroup.OfPanels[BattleType.DTBattle] = static () => new CharacterAffectGroup();
        CopyTables("server", "*.csv");
        CopyTables("tables", "*.csv");
        var options = new ServerOptions
        {
            DataFolder = folder, DownloadFolder = folder, WorldFolder = folder, OpensAll = opensAll, Now = () => new(Now, default),
            Dice = new(seed),
        };
        World = new(options);
        server = LocalServer.Start(options);
        string nonce = Ask(new GetNonceRequest()).nonce, signature = Signature.OfNewUser(nonce, Deployment.Current.userCreateSecret);
        uuid = Ask(new CreateUserRequest { nonce = nonce, signature = signature, backupId = Device + Device }).uuId;
        Login();
    }

    public World World { get; }

    public DateTime Now { get; set; }

    void CopyTables(string from, string pattern)
    {
        foreach (string file in Directory.GetFiles(Path.Combine(GameTables.ContentFolder, from), pattern))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
    }

    public void Login() => Ask(new LoginRequest { backupId = Device + Device });

    public T Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var envelope = new RequestBase { uuid = uuid, session = session, version = Deployment.Current.serverVersion };
        envelope.Put(request);
        using var reply = http.PostAsync(server.Address + request.ApiName, new ByteArrayContent(envelope.ToBody())).Result;
        var answer = ResponseBase.FromBody(reply.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync().Result);
        session = answer.session;
        return answer.Get<T>();
    }

    /// <summary>Whether the server did it.</summary>
    public bool Does<T>(RequestParam<T> request) where T : ResponseParamBase, new() =>
        Ask(request).status == ResponseParameterCode.Status.E_OK;

    /// <summary>Whom one meets in a stage. It costs a day: nobody is ever out of breath.</summary>
    public VorlanStartResponse Enter(string stage)
    {
        Now = Now.AddDays(1);
        Login();
        var start = Ask(new VorlanStartRequest { stageId = stage, teamNo = 1, supportId = Friend });
        Ask(new VorlanEndRequest { stageId = stage });
        return start;
    }

    /// <summary>From now on the game finds this player in that folder, as one whom this device knows.</summary>
    public void KeepIn(string data)
    {
        server.Dispose();
        string kept = Directory.CreateDirectory(Path.Combine(data, "server")).FullName;
        foreach (string file in Directory.GetFiles(folder, "server.*"))
            File.Copy(file, Path.Combine(kept, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(data, "install_id"), Device);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
