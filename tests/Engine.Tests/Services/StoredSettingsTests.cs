using System.Diagnostics;
using System.Globalization;

namespace Vantorial.Engine.Tests.Services;

public sealed class StoredSettingsTests : IDisposable
{
    private readonly string _file = Path.Combine(Directory.CreateTempSubdirectory("settings").FullName, "settings.json");

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(_file)!, recursive: true);

    [Fact]
    public void Settings_are_persistent_and_only_readable_by_their_owner()
    {
        using (var settings = new StoredSettings(_file))
        {
            settings.Set("name", "Tansy");
            settings.Set("level", -7);
            settings.Set("volume", 0.1f);
            settings.Set("gone", 1);
            settings.Delete("gone");
        }
        var again = new StoredSettings(_file);
        Assert.Equal(("Tansy", -7, 0.1f), (again.GetText("name"), again.GetInt("level"), again.GetFloat("volume")));
        Assert.Equal((false, 5), (again.Has("gone"), again.GetInt("gone", 5)));
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(_file));
    }

    [Fact]
    public void A_deleted_setting_does_not_come_back_at_the_next_start()
    {
        using (var settings = new StoredSettings(_file)) settings.Set("language", "German");
        using (var settings = new StoredSettings(_file)) settings.Delete("language");
        Assert.False(new StoredSettings(_file).Has("language"));
    }

    [Fact]
    public void Numbers_survive_a_change_of_the_language()
    {
        var culture = CultureInfo.CurrentCulture;
        using var settings = new StoredSettings(_file);
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de");
        try { settings.Set("volume", 0.5f); }
        finally { CultureInfo.CurrentCulture = culture; }
        Assert.Equal(0.5f, settings.GetFloat("volume"));
    }

    [Fact]
    public void A_damaged_file_is_renamed_and_the_settings_start_empty()
    {
        File.WriteAllText(_file, "{\"name\":");
        var settings = new StoredSettings(_file);
        Assert.False(settings.Has("name"));
        settings.Set("name", "Tansy");
        settings.Save();
        Assert.Equal("Tansy", new StoredSettings(_file).GetText("name"));
        Assert.True(File.Exists($"{_file}.damaged"));
    }

    /// <summary>Like one on a network drive.</summary>
    [Fact]
    public void A_file_whose_folder_is_away_is_not_replaced_by_a_new_one()
    {
        using (var former = new StoredSettings(_file)) former.Set("name", "Tansy");
        var folder = Path.GetDirectoryName(_file)!;
        Directory.Move(folder, $"{folder}.away");
        using (var settings = new StoredSettings(_file))
        {
            var error = Assert.Throws<InaccessibleFileException>(() => settings.Set("name", "Juniper"));
            Assert.Equal(_file, error.Path);
            Directory.Move($"{folder}.away", folder);
            Assert.Throws<InaccessibleFileException>(() => settings.Set("name", "Juniper"));
        }
        Assert.Equal("Tansy", new StoredSettings(_file).GetText("name"));
    }

    [Fact]
    public void A_file_that_another_program_holds_is_read_a_moment_later()
    {
        File.WriteAllText(_file, """{"name":"Tansy"}""");
        var held = new FileStream(_file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var scanner = new Thread(() =>
        {
            Thread.Sleep(300);
            held.Dispose();
        });
        scanner.Start();
        Assert.Equal("Tansy", new StoredSettings(_file).GetText("name"));
        scanner.Join();
    }

    [Fact]
    public void Settings_that_could_not_be_saved_are_saved_the_next_time()
    {
        var obstacle = Directory.CreateDirectory($"{_file}.new");
        var settings = new StoredSettings(_file);
        settings.Set("name", "Tansy");
        settings.Save();
        obstacle.Delete();
        settings.Save();
        Assert.Equal("Tansy", new StoredSettings(_file).GetText("name"));
    }

    /// <summary>The disk is full at the first start, for example, when the key to the new account is saved.</summary>
    [Fact]
    public void Settings_that_could_not_be_saved_are_saved_later_without_a_call()
    {
        var obstacle = Directory.CreateDirectory($"{_file}.new");
        using var settings = new StoredSettings(_file);
        settings.Set("name", "Tansy");
        settings.Save();
        // Each change is saved once after half a second anyway.
        Thread.Sleep(1000);
        obstacle.Delete();
        Assert.True(SpinWait.SpinUntil(() => new StoredSettings(_file).GetText("name") == "Tansy", TimeSpan.FromMinutes(1)));
    }

    /// <summary>Otherwise a crash would lose them.</summary>
    [Fact]
    public void Changes_are_saved_without_a_call()
    {
        using var settings = new StoredSettings(_file);
        settings.Set("name", "Tansy");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(_file), TimeSpan.FromMinutes(1)));
        settings.Set("name", "Juniper");
        Assert.True(SpinWait.SpinUntil(() => new StoredSettings(_file).GetText("name") == "Juniper", TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public async Task Settings_can_be_read_while_a_busy_disk_saves_them()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no mkfifo");
        // Writing to a named pipe waits for a reader, like writing to a busy disk.
        await Process.Start("mkfifo", $"{_file}.new").WaitForExitAsync();
        using var settings = new StoredSettings(_file);
        settings.Set("name", "Tansy");
        var saving = Task.Run(settings.Save);
        await Task.Delay(50);
        var reading = Task.Run(() => settings.GetText("name"));
        var isRead = await Task.WhenAny(reading, Task.Delay(TimeSpan.FromSeconds(10))) == reading;
        Assert.Contains("Tansy", await File.ReadAllTextAsync($"{_file}.new"));
        await saving;
        Assert.True(isRead);
    }

    [Fact]
    public void Test_worlds_share_no_settings_and_leave_no_files()
    {
        string folder;
        using (var first = new World(new ManualTime()))
        {
            first.Service<StoredSettings>().Set("level", 7);
            first.Service<StoredSettings>().Save();
            folder = first.Service<Device>().DataFolder;
            Assert.True(Directory.Exists(folder));
        }
        Assert.False(Directory.Exists(folder));
        using var second = new World(new ManualTime());
        Assert.False(second.Service<StoredSettings>().Has("level"));
    }
}
