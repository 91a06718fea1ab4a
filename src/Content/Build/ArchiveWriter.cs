using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using GwSystem.GwFrameWork;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Puts the pieces into archives: the application's own as it is, the others enciphered and under scrambled names, with the list that
/// tells the client what there is. Refuses what the client could not live with.
/// </summary>
sealed class ArchiveWriter(ContentOptions options, BuildCache cache, Problems problems)
{
    /// <summary>So much of each file is enciphered: enough that it can't be read, and quick to undo.</summary>
    const int EncryptSize = 64 * 1024;

    readonly string manifestFile = Path.Combine(options.Output, "archives.json");

    /// <summary>What an archive was last made of, and its entry in the list.</summary>
    /// <param name="File">Its place below the output folder, which may be moved or copied.</param>
    /// <param name="IsSealed">The client has to decipher it; sound packs have a cipher of their own.</param>
    sealed record Made(string Key, string File, string Md5, long Size, bool IsSealed = true);

    Dictionary<string, Made> ReadManifest() => ReadList<Dictionary<string, Made>>(manifestFile) ?? [];

    /// <summary>Null for one that isn't there, or can't be read: what it told of is made anew.</summary>
    internal static T? ReadList<T>(string file) where T : class
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<T>(File.ReadAllText(file)) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public void Write(IEnumerable<string> names, List<Piece> pieces, List<ContentFile> files)
    {
        var contents = pieces.ToLookup(piece => piece.Archive);
        string versionList = ArchiveMap.FullName(ResourceConst.VersionAssetBundleName);
        var archives = names.Union(contents.Select(group => group.Key)).Where(name => name != versionList).ToList();
        Check(archives, pieces);
        if (problems.Count > 0)
            return;

        Directory.CreateDirectory(options.App);
        Directory.CreateDirectory(options.Served);
        var keys = ContentKeys.Load(options);
        var before = ReadManifest();
        var dirty = archives.Where(name => !IsCurrent(name)).ToHashSet();
        var dirtyFiles = files.Where(file => !IsKept(file.Name, KeyOfFile(file))).ToList();
        int done = 0, all = dirty.Sum(name => contents[name].Count()) + dirtyFiles.Sum(static file => file.Parts.Count + 1);
        var made = new ConcurrentDictionary<string, Made>();

        // Whoever is stopped on the way leaves no entry for a file that he has replaced.
        var kept = before.Where(old => !dirty.Contains(old.Key) && !dirtyFiles.Exists(file => file.Name == old.Key)).ToDictionary();
        SaveManifest(kept);
        foreach (string name in dirty)
            Expect(name, KeyOf(name), isSealed: true);
        foreach (var file in dirtyFiles)
            Expect(file.Name, KeyOfFile(file), isSealed: false);
        var expected = kept.Concat(made).ToDictionary();
        made.Clear();
        WriteList(expected, keys);
        options.ListIsMade?.Invoke();

        // First the title, then what every player needs at once; whoever waits for something else tells.
        var shop = new Workshop();
        int toTitle = 0;
        foreach (var file in dirtyFiles.Where(static file => file is { IsOwn: true, IsFilm: false }))
            Order(file, IsTitle);
        foreach (string name in dirty.Where(IsForTitle))
            Order(name, IsTitle);
        if (toTitle == 0)
            options.TitleIsMade?.Invoke();
        foreach (var file in dirtyFiles.Where(static file => file.IsFilm))
            Order(file);
        foreach (string name in FirstNeeded.Archives)
            if (dirty.Contains(name))
                Order(name);
            else if (dirtyFiles.Find(file => file.Name == name) is { } sounds)
                Order(sounds);
        foreach (var file in dirtyFiles.Where(static file => !file.IsOwn && !FirstNeeded.Archives.Contains(file.Name)))
            Order(file);
        foreach (string name in archives.Where(name => dirty.Contains(name) && !IsForTitle(name) && !FirstNeeded.Archives.Contains(name)))
            Order(name);
        options.TakeWishes?.Invoke(file =>
        {
            if (!shop.Want(file))
                options.FileIsMade?.Invoke(file, expected.Values.FirstOrDefault(entry => Path.GetFileName(entry.File) == file)?.Md5 ?? "");
        });
        shop.Run();
        if (problems.Count > 0)
            return;
        var list = archives.ToDictionary(name => name, name => made.GetValueOrDefault(name) ?? before[name]);
        foreach (string key in pieces.Select(piece => piece.Key).Concat(files.SelectMany(file => file.Pieces)))
            cache.Use(key);
        foreach (var file in files)
            list[file.Name] = made.GetValueOrDefault(file.Name) ?? before[file.Name];
        WriteList(list, keys);
        SaveManifest(list);

        void Expect(string name, string key, bool isSealed)
        {
            if (IsForTitle(name) || files.Exists(file => file.Name == name && file.IsOwn))
                return;
            string path = Path.Combine(options.Served, XorCrypt.FileName(name, keys.assetkey));
            File.Delete(path); // an old one
            made[name] = new Made(key, Path.GetRelativePath(options.Output, path), "", 0, isSealed);
        }

        void IsTitle()
        {
            if (Interlocked.Decrement(ref toTitle) == 0 && problems.Count == 0)
                options.TitleIsMade?.Invoke();
        }

        void Order(object what, Action? then = null)
        {
            if (then is not null)
                toTitle++;
            string name = what as string ?? ((ContentFile)what).Name;
            var parts = what is ContentFile sounds ? sounds.Parts.Select(part => (Action)(() =>
            {
                try
                {
                    part(cache);
                }
                catch (Exception)
                {
                } // told when the file is put together
                Tell();
            })) : contents[name].OrderBy(static piece => piece.Kind switch
            {
                "scenery" => 0, // takes longest
                "figure" => 1, // its pictures need it
                _ => 2,
            }).ThenBy(static piece => piece.Name.EndsWith("_unknown.bytes", StringComparison.Ordinal)
                || piece.Name.EndsWith("_whole.bytes", StringComparison.Ordinal)).Select(MakeAhead);
            shop.Add(XorCrypt.FileName(name, keys.assetkey), parts, () =>
            {
                if (problems.Count > 0)
                    return;
                var ready = made[name] = what is ContentFile file ? MakeFile(file) : Make(name);
                if (problems.Count > 0)
                {
                    shop.Stop();
                    return;
                }
                then?.Invoke();
                options.FileIsMade?.Invoke(Path.GetFileName(ready.File), ready.Md5);
            });
        }

        Action MakeAhead(Piece piece) => () =>
        {
            cache.TryMake(piece);
            Tell();
        };

        string KeyOf(string name)
        {
            var inside = contents[name].SelectMany(piece => new[] { piece.Name, piece.Kind, piece.ShortName, piece.Key });
            return Piece.KeyOf([keys.assetkey, keys.assetvector, name, .. inside]);
        }

        string KeyOfFile(ContentFile file) => Piece.KeyOf(keys.assetkey, keys.soundkey, file.Key);

        bool IsCurrent(string name) => IsKept(name, KeyOf(name));

        bool IsKept(string name, string key) => before.TryGetValue(name, out var old) && old.Key == key
            && !Path.IsPathRooted(old.File) && new FileInfo(PathOf(old)) is { Exists: true } file && file.Length == old.Size;

        void Tell() => options.Progress?.Invoke(Interlocked.Increment(ref done), all);

        Made MakeFile(ContentFile file)
        {
            var put = Put(file, KeyOfFile(file), keys);
            Tell();
            return put;
        }

        Made Make(string name)
        {
            var items = contents[name].Select(piece =>
            {
                byte[] bytes = [];
                try
                {
                    bytes = cache.Get(piece.Key, piece.Make);
                }
                catch (Exception error)
                {
                    problems.Add(new Place(piece.Source), piece.Kind, error.Message);
                }
                return new ArchiveItem(piece.Name, piece.Kind, bytes, piece.ShortName);
            }).ToList();
            byte[] archive = Archive.Write(items);
            return Put(name, archive, KeyOf(name), keys);
        }
    }

    Made Put(string name, byte[] archive, string key, ContentKeys keys) => IsForTitle(name)
        ? Put(Path.Combine(options.App, name), archive, key)
        : Put(Path.Combine(options.Served, XorCrypt.FileName(name, keys.assetkey)), Seal(archive, keys), key);

    /// <summary>Whole blocks: nothing is filled up.</summary>
    static byte[] Seal(byte[] archive, ContentKeys keys) =>
        new Cryptgraphy(keys.assetkey, keys.assetvector).Seal(archive, Math.Min(EncryptSize, archive.Length & ~15))!;

    Made Put(ContentFile file, string key, ContentKeys keys)
    {
        string path = file.IsOwn
            ? Path.Combine(options.App, file.Name)
            : Path.Combine(options.Served, XorCrypt.FileName(file.Name, keys.assetkey));
        byte[] bytes = file.Make(cache, ulong.Parse(keys.soundkey, CultureInfo.InvariantCulture));
        return Put(path, bytes, key) with { IsSealed = false };
    }

    Made Put(string path, byte[] file, string key)
    {
        WholeFile.Write(path, file);
        return new Made(key, Path.GetRelativePath(options.Output, path), Convert.ToHexStringLower(MD5.HashData(file)), file.Length);
    }

    static bool IsForTitle(string archive) => archive == ResourceConst.InAppAssetBundleName;

    void SaveManifest(IEnumerable<KeyValuePair<string, Made>> list) =>
        WholeFile.Write(manifestFile, JsonSerializer.Serialize(list.ToDictionary()));

    string PathOf(Made made) => Path.Combine(options.Output, made.File);

    void WriteList(Dictionary<string, Made> archives, ContentKeys keys)
    {
        var list = new AssetBundleVersionInfo();
        foreach (var (name, made) in archives.OrderBy(pair => pair.Key, StringComparer.Ordinal))
            if (Path.GetDirectoryName(PathOf(made)) == options.Served)
                list.VersionData.Add(new VersionInfo
                {
                    path = name,
                    ObfuscationPath = Path.GetFileName(made.File),
                    md5Sum = made.Md5,
                    size = made.Size,
                    madeOf = made.Key,
                    isEncrypt = made.IsSealed,
                    isObfuscation = true,
                });
        list.TotalSize = list.VersionData.Sum(entry => entry.size);
        list.CreateTime = Piece.KeyOf([.. list.VersionData.Select(entry => entry.path + entry.madeOf)]);
        byte[] archive = Archive.Write([DataAsset.Item(ResourceConst.VersionAssetFilePath, list)]);
        var own = Put(ArchiveMap.FullName(ResourceConst.VersionAssetBundleName), archive, "", keys);
        (keys with { dataVersion = list.CreateTime }).Save(options);
        var known = archives.Values.Append(own).Select(PathOf).ToHashSet();
        foreach (string file in Directory.EnumerateFiles(options.Served))
            if (!known.Contains(file))
                File.Delete(file);
    }

    /// <summary>Names meet in tables of 32-bit hashes, and running loads are told apart by the asset's name alone.</summary>
    void Check(List<string> archives, List<Piece> pieces)
    {
        foreach (var same in archives.GroupBy(name => HashString.Hash(name)).Where(same => same.Count() > 1))
            Refuse("content/archives.txt", $"{string.Join(" and ", same)} have the same hash: rename one");

        var assets = pieces.Where(piece => piece.Kind != "scene");
        foreach (var same in assets.GroupBy(piece => piece.Name.ToLowerInvariant()).Where(same => same.Count() > 1))
            Refuse(same.Last().Source, $"the asset {same.Key} comes twice; the other: {same.First().Source}");

        foreach (var same in pieces.GroupBy(piece => (piece.Archive, HashString.Hash(piece.Name.ToLowerInvariant()))))
            if (same.Select(piece => piece.Name).Distinct().ToList() is { Count: > 1 } names)
                Refuse(same.Last().Source, $"{string.Join(" and ", names)} have the same hash: rename one");

        void Refuse(string file, string text) => problems.Add(new Place(file), "archive", text);
    }
}
