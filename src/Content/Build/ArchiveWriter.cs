/*
 * Turns pieces and content files into the finished files of a build, making only what has changed
 * since the last one. Write refuses bad names first, then compares each Product's key with the
 * manifest, keeps what still fits and lets MakeAll run the rest through a Workshop. The dictionary
 * of made files is shared by all steps: finished products enter it, wishes are answered from it,
 * and the version list and the manifest are written from it. The list goes out twice, before the
 * making with what is known by then and afterwards with all sums and lengths. A product that fails
 * is told as a problem and left out of the dictionary.
 */
using System.Collections.Concurrent;
using System.Globalization;
using GwSystem.GwFrameWork;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Puts the pieces into archives: the application's own as it is, the others enciphered and under scrambled names, with the list that
/// tells the client what there is. Refuses what the client could not live with.
/// </summary>
sealed class ArchiveWriter(ContentOptions options, BuildCache cache, Problems problems, BuildNews news)
{
    /// <summary>So much of each file is enciphered: enough that it can't be read, and quick to undo.</summary>
    const int EncryptSize = 64 * 1024;

    /// <summary>
    /// Kept out of the ordinary archives, because it is built from their sums and can only be
    /// written by WriteList.
    /// </summary>
    static readonly string versionList = ArchiveMap.FullName(ResourceConst.VersionAssetBundleName);

    /// <summary>An archive, a sound pack or a film.</summary>
    /// <param name="File">Its place below the output folder.</param>
    /// <param name="Parts">What takes long about it: may be done before, in any order.</param>
    /// <param name="Make">Null if it can't be made; the reasons have been told.</param>
    sealed record Product(string Name, string Key, string File, bool IsSealed, IReadOnlyList<Workshop.Part> Parts, Func<byte[]?> Make)
    {
        public bool IsOwn => Expected.IsOwn;
        public bool IsForTitle { get; init; }

        /// <summary>As long as it isn't made, neither its sum nor its length is known.</summary>
        public Made Expected => new(Key, File, "", 0, IsSealed);
    }

    public void Write(IEnumerable<string> names, List<Piece> pieces, List<ContentFile> files)
    {
        var contents = pieces.ToLookup(piece => piece.Archive);
        // ArchiveMap.Archives leaves out names with {id} in them; such archives are known by their
        // pieces alone.
        var archives = names.Union(contents.Select(group => group.Key)).Where(static name => name != versionList).ToList();
        Check(archives, pieces);
        // Any problem stops the build here, also one that was there before Check, and nothing in
        // the output folder has been touched yet.
        if (problems.Count > 0)
            return;

        Directory.CreateDirectory(options.Served);
        var keys = ContentKeys.Load(options);
        List<Product> products = [.. files.Select(file => ProductOf(file, keys)),
            .. archives.Select(name => ProductOf(name, contents[name].ToList(), keys))];
        var before = Manifest.Read(options);
        // Names must differ among files and archives: this constructor throws if a key comes
        // twice.
        var made = new ConcurrentDictionary<string, Made>(products.AsParallel().Where(IsKept)
            .Select(product => KeyValuePair.Create(product.Name, before[product.Name])));
        var missing = products.Where(product => !made.ContainsKey(product.Name)).ToList();

        // Whoever is stopped on the way leaves no entry for a file that he has replaced.
        Manifest.Save(options, made);
        // Begin wipes the news of the build before, so what is kept has to stand in the manifest
        // by now.
        news.Begin();
        // A served name depends only on the product's name and the asset key, so old bytes would
        // otherwise lie under the name of the new ones until they are replaced.
        foreach (var product in missing)
            File.Delete(Path.Combine(options.Output, product.File));
        foreach (var kept in made.Values)
            news.Tell($"{BuildNews.Kept} {Path.GetFileName(kept.File)} {kept.Md5}");
        // Missing products stand in this first list with an empty sum and length 0, so that their
        // names are known while they are being made.
        made[versionList] = WriteList(products, made, keys);
        news.Tell(BuildNews.List);
        MakeAll(missing, made);
        // Kept products haven't asked the cache for their pieces in this run, so all keys are
        // named to it here, not just those of the missing ones.
        foreach (string key in pieces.Select(piece => piece.Key).Concat(files.SelectMany(file => file.Pieces)))
            cache.Use(key);
        // Now the sums and lengths of what MakeAll has finished are there. The version stays as it
        // was in the first list, since it depends only on paths and keys.
        made[versionList] = WriteList(products, made, keys);
        Manifest.Save(options, made);
        news.End();

        bool IsKept(Product product) => before.TryGetValue(product.Name, out var old) && old.Key == product.Key && old.File == product.File
            && Manifest.IsWhole(options, old);
    }

    /// <summary>First what the title needs, then what every player meets first. Whoever waits for something else tells.</summary>
    void MakeAll(List<Product> missing, ConcurrentDictionary<string, Made> made)
    {
        var shop = new Workshop(options.IsAwaited ? Math.Max(1, Environment.ProcessorCount / 2) : int.MaxValue);
        // Each product counts its parts and one more for putting it together: 3 parts make 4. A
        // product that fails never gets its last count, so the numbers then end below the total.
        int done = 0, all = missing.Sum(static product => product.Parts.Count + 1);
        int forTitle = 0, allForTitle = missing.Where(static product => product.IsForTitle).Sum(static product => product.Parts.Count + 1);
        // Count would never tell of the title if nothing is missing for it, and whoever waits for
        // that line would go on waiting.
        if (allForTitle == 0)
            news.Tell($"{BuildNews.Title} 0 0");
        var order = new FirstNeeded(options.Source);
        // The joined delegates run one after the other, so a part is counted only when its Make
        // has returned.
        foreach (var product in missing.OrderBy(PlaceOf))
            shop.Add(Path.GetFileName(product.File), product.Parts.Select(part => part with { Make = part.Make + (() => Count(product)) }),
                () => Finish(product), product.IsOwn || order.IsOnWayHome(product.Name));
        news.HearWishes(file =>
        {
            // A wish has three answers: the shop still has the file and takes the wish; it is made
            // or kept, and is told again; or it can't be had.
            if (shop.Want(file))
                return;
            if (made.FirstOrDefault(pair => Path.GetFileName(pair.Value.File) == file) is { Key: { } name, Value: { } ready })
                news.TellFinished(name, ready);
            else
                news.Tell($"{BuildNews.Lost} {file}");
        });
        shop.Run();

        int PlaceOf(Product product) => product switch
        {
            { IsForTitle: true } => -2,
            { IsOwn: true } => -1, // films and the title's music
            _ => order.PlaceOf(product.Name),
        };

        // Parts may end at the same time, hence Interlocked: no number is told twice, though the
        // lines may come out of order.
        void Count(Product product)
        {
            news.Tell($"{Interlocked.Increment(ref done)} {all}");
            if (product.IsForTitle)
                news.Tell($"{BuildNews.Title} {Interlocked.Increment(ref forTitle)} {allForTitle}");
        }

        void Finish(Product product)
        {
            if (TryMake(product, shop) is { } ready)
            {
                // Entered before it is told, so that a wish coming in between finds it. The
                // manifest is saved only at the end; until then the told line carries the sum,
                // length and key that ReadFinished needs after a build was broken off.
                made[product.Name] = ready;
                news.TellFinished(product.Name, ready);
                Count(product);
            }
            else
                news.Tell($"{BuildNews.Lost} {Path.GetFileName(product.File)}");
        }
    }

    /// <summary>One that fails holds no other up, unless the disk is full.</summary>
    Made? TryMake(Product product, Workshop shop)
    {
        try
        {
            // Null from Make means that the reasons are among the problems already; what is thrown
            // is added below.
            return product.Make() is { } bytes ? Put(product, bytes) : null;
        }
        catch (IOException error) when (DiskUtil.IsFull(error))
        {
            problems.Add(new Place(options.Output), "disk", "there is no room left");
            // The next products would find no room either, so the shop is stopped instead of
            // letting each fail by itself.
            shop.Stop();
        }
        catch (Exception error)
        {
            problems.Add(new Place(product.Name), "archive", error.Message);
        }
        return null;
    }

    Made Put(Product product, byte[] bytes)
    {
        // The sum is taken of the bytes as they lie on the disk, for sealed archives after the
        // sealing.
        WholeFile.Write(Path.Combine(options.Output, product.File), bytes);
        return product.Expected with { Md5 = Manifest.SumOf(bytes), Size = bytes.Length };
    }

    Product ProductOf(ContentFile file, ContentKeys keys)
    {
        string place = file.IsOwn ? "app/" + file.Name : Served(file.Name, keys);
        IReadOnlyList<Workshop.Part> parts = [.. file.Parts.Select(part =>
            new Workshop.Part(() => BuildCache.Try(() => part.Make(cache)), part.IsLarge))];
        // The sound key has to be a plain decimal number that fits 64 bits. It is parsed while the
        // products are listed, outside TryMake, so anything else ends the whole build.
        ulong key = ulong.Parse(keys.soundkey, CultureInfo.InvariantCulture);
        return new(file.Name, Piece.KeyOf(keys.assetkey, keys.soundkey, file.Key), place, IsSealed: false, parts,
            () => file.Make(cache, key))
        {
            IsForTitle = file is { IsOwn: true, IsFilm: false, Parts: [] }, // its music may come while the film runs
        };
    }

    /// <summary>They are modelled as finely as somebody's nose, and much larger.</summary>
    static bool IsHuge(Piece piece) => piece is { Kind: "figure", Name: "town_pavilion.bytes" or "town_lamp_tree.bytes" };

    Product ProductOf(string name, List<Piece> pieces, ContentKeys keys)
    {
        bool isOwn = name == ResourceConst.InAppAssetBundleName;
        // Whatever changes the finished bytes has to go into this key, or IsKept would take an old
        // archive for a good one: both keys, the name, and what each piece is called and made of.
        string key = Piece.KeyOf([keys.assetkey, keys.assetvector, name,
            .. pieces.SelectMany(static piece => new[] { piece.Name, piece.Kind, piece.ShortName, piece.Key })]);
        // Only the order of the work: Join puts the pieces in as they were given. Within each
        // group, names ending in _unknown.bytes or _whole.bytes come last, as false sorts before
        // true.
        IReadOnlyList<Workshop.Part> parts = [.. pieces.OrderBy(static piece => piece.Kind switch
        {
            "scenery" => 0, // takes longest
            "figure" => IsHuge(piece) ? 0 : 1, // its pictures need it
            _ => 2,
        }).ThenBy(static piece => piece.Name.EndsWith("_unknown.bytes", StringComparison.Ordinal)
            || piece.Name.EndsWith("_whole.bytes", StringComparison.Ordinal)).Select(piece =>
                new Workshop.Part(() => cache.TryMake(piece), IsLarge: IsHuge(piece)))];
        return new(name, key, isOwn ? "app/" + name : Served(name, keys), IsSealed: !isOwn, parts, Make)
        {
            IsForTitle = isOwn,
        };

        // Seal enciphers at most the first 65536 bytes, and of a shorter archive whole blocks of
        // 16: of 100 bytes, 96.
        byte[]? Make()
        {
            byte[]? archive = Join(pieces);
            return archive is null || isOwn ? archive : Seal(archive, keys);
        }
    }

    /// <summary>
    /// Goes on after a piece that fails, so that one build tells of all of them. With 2 of 3 pieces
    /// there is no archive. A full disk isn't caught here but goes up to TryMake, which stops the
    /// shop.
    /// </summary>
    byte[]? Join(List<Piece> pieces)
    {
        var items = new List<ArchiveItem>();
        foreach (var piece in pieces)
            try
            {
                items.Add(new(piece.Name, piece.Kind, cache.Get(piece.Key, piece.Make), piece.ShortName));
            }
            catch (Exception error) when (!DiskUtil.IsFull(error))
            {
                problems.Add(new Place(piece.Source), piece.Kind, error.Message);
            }
        return items.Count == pieces.Count ? Archive.Write(items) : null;
    }

    static string Served(string name, ContentKeys keys) => "served/" + XorCrypt.FileName(name, keys.assetkey);

    /// <summary>Whole blocks: nothing is filled up.</summary>
    static byte[] Seal(byte[] archive, ContentKeys keys) =>
        new Cryptgraphy(keys.assetkey, keys.assetvector).Seal(archive, Math.Min(EncryptSize, archive.Length & ~15))!;

    /// <summary>Tells clients what there is; nothing else stays in the folder.</summary>
    Made WriteList(List<Product> products, IReadOnlyDictionary<string, Made> made, ContentKeys keys)
    {
        var list = new AssetBundleVersionInfo();
        // Sorted by ordinal, so the list and the version made from it don't depend on the order of
        // the products.
        foreach (var product in products.Where(static product => !product.IsOwn)
            .OrderBy(static product => product.Name, StringComparer.Ordinal))
        {
            var file = made.GetValueOrDefault(product.Name) ?? product.Expected;
            list.VersionData.Add(new VersionInfo
            {
                path = product.Name,
                ObfuscationPath = Path.GetFileName(file.File),
                md5Sum = file.Md5,
                size = file.Size,
                madeOf = file.Key,
                isEncrypt = file.IsSealed,
                isObfuscation = true,
            });
        }
        list.TotalSize = list.VersionData.Sum(static entry => entry.size);
        // Not a time but a key of all paths and what they are made of: the same content gives the
        // same version again.
        list.CreateTime = Piece.KeyOf([.. list.VersionData.Select(static entry => entry.path + entry.madeOf)]);
        byte[] archive = Archive.Write([DataAsset.Item(ResourceConst.VersionAssetFilePath, list)]);
        // Needs neither key nor Make, since its bytes are here already. Put is called without
        // TryMake, so a failed write goes up to the caller.
        var own = new Product(versionList, "", Served(versionList, keys), IsSealed: true, [], static () => null);
        var written = Put(own, Seal(archive, keys));
        (keys with { dataVersion = list.CreateTime }).Save(options);
        // Products that aren't made yet are in the list too, so files finished later aren't
        // cleared away. What goes is left over from names that no longer exist.
        var known = list.VersionData.Select(static entry => entry.FileName).Append(Path.GetFileName(own.File)).ToHashSet();
        foreach (string file in Directory.EnumerateFiles(options.Served))
            if (!known.Contains(Path.GetFileName(file)))
                File.Delete(file);
        return written;
    }

    /// <summary>Names meet in tables of 32-bit hashes, and running loads are told apart by the asset's name alone.</summary>
    void Check(List<string> archives, List<Piece> pieces)
    {
        // Two different names with one hash could not be told apart, so even a chance meeting is
        // refused.
        foreach (var same in archives.GroupBy(name => HashString.Hash(name)).Where(same => same.Count() > 1))
            Refuse("content/archives.txt", $"{string.Join(" and ", same)} have the same hash: rename one");

        // Pieces of the kind "scene" may share a name across archives. All others must be unique
        // over the whole content, whatever their case.
        var assets = pieces.Where(piece => piece.Kind != "scene");
        foreach (var same in assets.GroupBy(piece => piece.Name.ToLowerInvariant()).Where(same => same.Count() > 1))
            Refuse(same.Last().Source, $"the asset {same.Key} comes twice; the other: {same.First().Source}");

        // Hashes only have to differ within one archive, and here scenes count too. Distinct
        // leaves out a name that merely comes twice.
        foreach (var same in pieces.GroupBy(piece => (piece.Archive, HashString.Hash(piece.Name.ToLowerInvariant()))))
            if (same.Select(piece => piece.Name).Distinct().ToList() is { Count: > 1 } names)
                Refuse(same.Last().Source, $"{string.Join(" and ", names)} have the same hash: rename one");

        void Refuse(string file, string text) => problems.Add(new Place(file), "archive", text);
    }
}
