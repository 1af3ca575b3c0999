using QV.Config;

namespace QV.Content;

/// <summary>Timed events, each with a preview, a main phase and a recap.</summary>
public sealed class Festivals : Chapter
{
    public const string Season = "opening_season", Matinee = "dragon_matinee", Masquerade = "moth_masquerade", Tide = "tide_festival", Interlude = "interlude", Encore = "encore", Interval = "interval", Fittings = "fittings", Today = "today", ThisWeek = "this_week";

    private static readonly DateTime FirstMonday = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    public override void Write()
    {
        Event(Today, FirstMonday, preview: default, main: TimeSpan.FromDays(1), recap: default, every: TimeSpan.FromDays(1));
        Event(ThisWeek, FirstMonday, preview: default, main: TimeSpan.FromDays(7), recap: default, every: TimeSpan.FromDays(7));
        Event(Season, FirstMonday, preview: TimeSpan.FromDays(1), main: TimeSpan.FromDays(3650), recap: TimeSpan.FromDays(1));
        WriteRound();
        Event(Masquerade, FirstMonday, TimeSpan.FromHours(12), TimeSpan.FromDays(6), TimeSpan.FromHours(12), every: TimeSpan.FromDays(7));
        Event(Interval, FirstMonday, preview: TimeSpan.FromMinutes(12), main: TimeSpan.FromMinutes(15), recap: TimeSpan.FromMinutes(3), every: TimeSpan.FromMinutes(30));
        // A short event that repeats often, for tests and for developers who watch its phases. Nothing in the game follows it.
        Event(Interlude, FirstMonday, TimeSpan.FromMinutes(2), TimeSpan.FromMinutes(4), TimeSpan.FromMinutes(2), every: TimeSpan.FromMinutes(10));
        Event(Encore, FirstMonday, TimeSpan.FromMinutes(1), TimeSpan.FromDays(3650), TimeSpan.FromMinutes(1), parent: Interlude);
    }

    /// <summary>
    /// Adds the festivals that repeat every 200 hours. Matinee and fittings take turns, and the tide comes in the middle of the fittings. The round
    /// doesn't fit the week, so that those who always play on the same evenings see all of them.
    /// </summary>
    private void WriteRound()
    {
        var (day, round) = (TimeSpan.FromDays(1), TimeSpan.FromHours(200));
        var (matinee, between) = (3 * day, round - 3 * day);
        var begins = FirstMonday + 4 * day;
        Repeat(Fittings, begins - between, between);
        Repeat(Tide, begins - (between + 2 * day) / 2, 2 * day);
        Repeat(Matinee, begins, matinee);

        // The next one is announced as soon as the recap of the last one ends.
        void Repeat(string id, DateTime starts, TimeSpan main)
        {
            var preview = round - main - day;
            Event(id, starts - preview, preview, main, recap: day, every: round);
        }
    }

    private void Event(string id, DateTime starts, TimeSpan preview, TimeSpan main, TimeSpan recap, TimeSpan every = default, string parent = "") => Data.Events[id] = new(id,
        Moment(starts), Moment(starts + preview), Moment(starts + preview + main), Moment(starts + preview + main + recap), (int)every.TotalSeconds, parent);

    /// <summary>Converts a time for a schedule. Schedules count in whole seconds, all other times in milliseconds.</summary>
    private static DateTimeUTC Moment(DateTime time)
    {
        var moment = DateTimeUTC.FromDateTime(time);
        moment.Unix /= 1000;
        return moment;
    }
}
