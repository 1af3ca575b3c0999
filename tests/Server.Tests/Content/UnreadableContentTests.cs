using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>The server can't read its content for a moment, such as from a drive that is away.</summary>
public sealed class UnreadableContentTests
{
    private readonly string _folder = TestContent.Pack(Book.Write());
    private readonly List<string> _log = [];
    private readonly GameContent _content;
    private DateTime _now = TestContent.Noon();

    public UnreadableContentTests() => _content = new(_folder, new() { Source = () => _now }, _log.Add);

    [Fact]
    public void Texts_are_in_the_players_language_again_after_a_minute()
    {
        string Title() => _content.Current.Translate("German", ServerTexts.MaintenanceTitle);
        using (Hide(_content.Current.FileFor("German"))) Assert.Equal("Maintenance", Title());
        Assert.Equal("Maintenance", Title());
        _now += TimeSpan.FromMinutes(1);
        Assert.Equal("Wartung", Title());
    }

    [Fact]
    public void The_configuration_is_read_again_at_once_since_nobody_can_play_without_it()
    {
        var first = _content.Current.FileFor(null);
        var bucket = _content.Current.Config.TestBuckets.Keys.First();
        using (Hide(first)) Assert.ThrowsAny<IOException>(() => _content.Current.ConfigFor([bucket]));
        Assert.NotSame(_content.Current.Config, _content.Current.ConfigFor([bucket]));
    }

    [Fact]
    public void A_new_release_is_tried_each_minute_and_each_problem_logged_once()
    {
        var version = _content.Current.Version;
        string[] Files() => Directory.GetFiles(_folder, "English-*");
        var before = Files();
        var book = Book.Write();
        book.Data.Settings.MaxGiftMessages++;
        TestContent.Pack(book, _folder);
        using (Hide(Files().Except(before).Single()))
        {
            for (var minute = 0; minute < 3; minute++, _now += TimeSpan.FromMinutes(1)) Assert.False(_content.Refresh());
            Assert.Single(_log);
        }
        Assert.True(_content.Refresh());
        Assert.Equal(version + 1, _content.Current.Version);
        Assert.False(_content.Refresh());
    }

    /// <summary>Renames a file of the release until disposed.</summary>
    private Hidden Hide(string name) => new(Path.Combine(_folder, name));

    private sealed class Hidden : IDisposable
    {
        private readonly string _file;

        public Hidden(string file) => File.Move(_file = file, $"{file}.away");

        public void Dispose() => File.Move($"{_file}.away", _file);
    }
}
