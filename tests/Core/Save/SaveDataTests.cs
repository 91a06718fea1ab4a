/*
 * Checks that saved values come back from disk whole or not at all, through SaveDataManager and
 * LocalStorageManager. xUnit makes a new instance for each test case, so the constructor points
 * Folders.Data at a temporary folder of its own, which Dispose deletes. Several tests go round the
 * managers with FileOf, to read, plant or damage the bytes that the next load meets.
 */
using System.Text;
using GwSystem.GwIO;
using Qov.Tests.Screens;

namespace Qov.Tests.Save;

public class SaveDataTests : ScreenTest
{
    static LocalStorageManager storage => LocalStorageManager.Instance;
    static SaveDataManager saves => SaveDataManager.Instance;

    public SaveDataTests() => Folders.Data = Directory.CreateTempSubdirectory("qov-save").FullName;

    public override void Dispose()
    {
        // The path is read anew from Folders.Data, so a test that pointed it elsewhere would have
        // that folder deleted.
        Directory.Delete(Folders.Data, recursive: true);
        base.Dispose();
    }

    static string FileOf(string key) => Path.Combine(Folders.Data, "save", key);

    /// <summary>Files of earlier versions hold the same bytes.</summary>
    [Fact]
    public void TextsAndFlagsAreStoredInThePublishedFormat()
    {
        storage.Save("text", "像a");
        storage.Save("flag", true);

        // Only the first line of the file is compared. The byte before each text counts its UTF-8
        // bytes: three for 像 and one for a make 04, and the fourteen of System.Boolean make 0E.
        Assert.Equal("0001000000FFFFFFFF01000000000000000601000000" + "04E5838F61" + "0B",
            Convert.ToHexString(Convert.FromBase64String(File.ReadLines(FileOf("text")).First())));
        Assert.Equal("0001000000FFFFFFFF01000000000000000401000000" + "0E" + Convert.ToHexString("System.Boolean"u8) + "0100000007"
            + Convert.ToHexString("m_value"u8) + "000101" + "0B",
            Convert.ToHexString(Convert.FromBase64String(File.ReadLines(FileOf("flag")).First())));
        Assert.Equal("像a", storage.Load<string>("text"));
        Assert.True(storage.Load<bool>("flag"));
    }

    [Fact]
    public void SettingsComeBackAsTheyWereSaved()
    {
        saves.DeleteSaveData(); // of a player who has none yet
        var settings = new SaveDataSystem
        {
            CameraSetting = [true, false], SoundSetting = [false, true, false], GraphicsSetting = 5,
            AwakeProductionSkip = true
        };
        saves.SaveSystemData(settings);
        saves.SaveNetworkConfig(new SaveDataNetwork { enableAlertBPMax = false });
        saves.LoadSaveData();

        Assert.Equivalent(settings, saves.systemSettings, strict: true);
        Assert.False(saves.networkSettings.enableAlertBPMax);

        saves.DeleteSaveData();
        saves.LoadSaveData();
        // Deletion puts the system settings back to their defaults, whereas the network setting is
        // still false after the same deletion and load.
        Assert.Equivalent(new SaveDataSystem(), saves.systemSettings, strict: true);
        Assert.False(saves.networkSettings.enableAlertBPMax);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no Base64!")]
    [InlineData("AAEAAAD/////AQAAAAAAAAAG")]
    [InlineData("AAEAAAD/////AQAAAAAAAAAGAQAAAAJoaQs=")] // a text where a flag or record belongs
    public void AForeignValueCountsAsNone(string content)
    {
        Directory.CreateDirectory(Path.Combine(Folders.Data, "save"));
        File.WriteAllText(FileOf("system"), content);
        File.WriteAllText(FileOf("five_part_movie"), content);
        Assert.Null(saves.LoadSystemData());
        Assert.False(saves.LoadFivePartMoviePlayed());
    }

    /// <summary>A login with another letter in it would be nobody's, and a battle with another number leads anywhere.</summary>
    [Fact]
    public void AChangedBitMakesNoOtherValue()
    {
        saves.SaveUUID("secret");
        byte[] file = File.ReadAllBytes(FileOf("uuid"));
        for (int bit = 0; bit < file.Length * 8; bit++)
        {
            // The flip is undone in memory right after the write, so each file differs from the
            // good one in a single bit. Bit 10, for instance, is byte 1 with mask 4.
            file[bit / 8] ^= (byte)(1 << bit % 8);
            File.WriteAllBytes(FileOf("uuid"), file);
            file[bit / 8] ^= (byte)(1 << bit % 8);
            Assert.Contains(saves.LoadUUID(), (string?[])["secret", null]);
        }
    }

    /// <summary>Whenever the program ends, there is the old value or the new one.</summary>
    [Fact]
    public async Task AValueIsNeverHalfWritten()
    {
        // The lengths differ widely, so a mixture or a part of the two would match neither. The
        // first save comes before the writer starts, otherwise an early load could find nothing.
        string[] values = [new('a', 100_000), new('b', 50)];
        saves.SaveUserId(values[0]);
        var writer = Task.Run(() =>
        {
            for (int i = 0; i < 200; i++)
                saves.SaveUserId(values[i % 2]);
        }, TestContext.Current.CancellationToken);
        while (!writer.IsCompleted)
            Assert.Contains(saves.LoadUserId(), values);
        // An exception in the writer ends the loop above too; awaiting the task is what makes it
        // fail the test.
        await writer;
    }

    [Fact]
    public void ANewAccountFindsNothingOfTheLast()
    {
        saves.SaveUUID("a");
        saves.SaveUserId("b");
        saves.SaveUserBirthday("2000-01-01");
        saves.SaveDTBattleBackupData("c"u8);
        saves.SaveDrawBackup("d");
        saves.DeleteSaveData();
        string?[] left = [saves.LoadUUID(), saves.LoadUserId(), saves.LoadUserBirthday(), saves.LoadDTBattleBackupData(),
            saves.LoadDrawBackup()];
        Assert.All(left, Assert.Null);
    }

    /// <summary>A battle is written beside the frames, and read as it was saved last, also by the next run.</summary>
    [Fact]
    public void WhatIsSavedSoonIsReadAtOnce()
    {
        for (int turn = 0; turn < 50; turn++)
        {
            // In turn 3 the lengths are 20,003, 20,012 and 20,004, and only the last may be read.
            foreach (int more in (int[])[0, 9, 1]) // faster than the disk
                storage.SaveSoon("battle", Encoding.UTF8.GetBytes(new string('x', 20_000 + turn + more)));
            var reader = storage;
            if (turn % 2 == 1)
            {
                // Odd turns quit first and read with a new manager, which has only the disk to go
                // by; even turns ask the one that took the value.
                storage.OnAppQuit();
                reader = new LocalStorageManager();
            }
            Assert.Equal(20_001 + turn, reader.Load<string>("battle")?.Length);
        }
    }

    /// <summary>Before an account is made that would be lost with the program.</summary>
    [Fact]
    public void ADeviceThatKeepsNothingSaysSo()
    {
        string folder = Path.Combine(Folders.Data, "save");
        // This works only while no save folder exists, so nothing may be saved earlier in the
        // test.
        File.WriteAllText(folder, ""); // stands where the folder should be
        Assert.False(saves.CanSave());
        File.Delete(folder);
        Assert.True(saves.CanSave());
    }

    [Fact]
    public void OnlyTheOwnerReadsTheLogin()
    {
        saves.SaveUUID("secret");
        Assert.False(saves.SaveUUID(""));
        Assert.Equal("secret", saves.LoadUUID());
        // The mask takes away the owner's rights on the folder, and nothing may be left: 700
        // passes, while 750 would leave read and execute for the group.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(Path.GetDirectoryName(FileOf("uuid"))!)
                & ~(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute));
    }
}
