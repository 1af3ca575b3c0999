using QV.Config;
using QV.Server;
using QV.Wire;

namespace QV.Content;

/// <summary>The content of all chapters, before it is packed.</summary>
public sealed class Book
{
    public Data Data { get; } = new();
    public Rules Rules { get; } = new();

    public static Book Write() => Write(
        from type in typeof(Book).Assembly.GetTypes()
        where type.IsSubclassOf(typeof(Chapter)) && !type.IsAbstract
        orderby type.Name
        select (Chapter)Activator.CreateInstance(type)!);

    /// <exception cref="MistakeException">A chapter has thrown an exception.</exception>
    public static Book Write(IEnumerable<Chapter> chapters)
    {
        var book = new Book();
        Members.Complete(book.Data);
        Members.Complete(book.Rules);
        var all = chapters.Select(chapter => chapter.For(book.Data, book.Rules)).ToList();
        // Two records with the same id are a mistake, except for files and states of the tutorial, which several lessons can mention.
        List<IOrderedMap> tables = [.. TablesOf(book.Data).Concat(TablesOf(book.Rules)).Except([book.Data.Assets, book.Data.TutorialStates])];
        tables.ForEach(static table => table.KeepsEntries = true);
        foreach (var chapter in all) Try(chapter, chapter.Write);
        foreach (var chapter in all) Try(chapter, chapter.Revise);
        tables.ForEach(static table => table.KeepsEntries = false);
        Members.Complete(book.Data);
        Members.Complete(book.Rules);
        return book;
    }

    private static IEnumerable<IOrderedMap> TablesOf(Record record) => record.Shape.Fields.Select(field => record[field.Member]).OfType<IOrderedMap>();

    private static void Try(Chapter chapter, Action write)
    {
        try { write(); }
        catch (Exception error) { throw new MistakeException(chapter, error); }
    }

    /// <summary>Runs the client's setup on a copy, then all checks, and returns the problems.</summary>
    public IEnumerable<string> Check()
    {
        var (copy, problems) = (Copy(), new List<string>());
        using var world = Open(copy, problems);
        problems.AddRange(Links.CheckOwnIds(copy));
        // Each check relies on the previous ones having passed.
        if (problems.Count == 0) problems.AddRange(CheckTestBuckets());
        // Each bucket was linked in a world of its own.
        using var entered = world.Enter();
        if (problems.Count == 0) problems.AddRange(EffectRowCheck.Check(world, copy));
        if (problems.Count == 0) problems.AddRange(Formulas(copy));
        if (problems.Count == 0) problems.AddRange(SkillCheck.Check(copy));
        if (problems.Count == 0) problems.AddRange(BattleCheck.Check(copy));
        if (problems.Count == 0) problems.AddRange(TemplateCheck.Run(world, copy));
        problems.AddRange(EconomyCheck.Check(copy, Rules));
        problems.AddRange(EffectCheck.Check(copy));
        problems.AddRange(RaidCheck.Check(copy));
        problems.AddRange(HeroCheck.Check(copy));
        problems.AddRange(QuestCheck.Check(copy, Rules));
        problems.AddRange(LeaderboardCheck.Check(copy, Rules));
        problems.AddRange(BasicsCheck.Check(copy));
        problems.AddRange(PatternCheck.Check(copy, Rules));
        problems.AddRange(RulesCheck.Check(copy, Rules));
        problems.AddRange(MapCheck.Check(copy, Rules));
        problems.AddRange(FlyoffCheck.Check(copy));
        if (problems.Count == 0) problems.AddRange(ConditionCheck.Check(copy, Rules));
        if (problems.Count == 0) problems.AddRange(GemCheck.Check(copy));
        if (problems.Count == 0)
        {
            var turns = world.Service<Vantorial.Engine.Assets>().Get<Vantorial.Engine.MachineGraph>(HeadlessBattle.TurnMachine);
            problems.AddRange(BattlePhase.MissingIn(turns).Select(static phase => $"content/{HeadlessBattle.TurnMachine}.xml has no state {phase}"));
            problems.AddRange(TriggerCheck.Check(copy, turns));
        }
        if (problems.Count == 0) problems.AddRange(SkillTrials.Check(copy));
        return problems.Distinct();
    }

    /// <summary>Returns the descriptions of all skills, with their owners.</summary>
    public IEnumerable<string> SkillTexts()
    {
        var copy = Copy();
        using var world = Open(copy);
        foreach (var skills in SkillCheck.Read(copy).GroupBy(reading => reading.Place))
        {
            yield return skills.Key;
            foreach (var (_, skill, text) in skills) yield return $"  {skill.GetFormattedDisplay(Config.SkillTexts.OwnPower)}: {text}";
        }
    }

    /// <summary>Checks the links, places and templates of each test bucket together with the records that it doesn't replace.</summary>
    private List<string> CheckTestBuckets()
    {
        var problems = new List<string>();
        foreach (var id in Data.TestBuckets.Keys.Where(id => TestBucketOverrides.Has(Data.TestBuckets[id])))
        {
            var (copy, found) = (Copy(), new List<string>());
            var bucket = copy.TestBuckets[id];
            new TestBucketOverrides().Apply(copy, [id]);
            // Its records have moved to where the game looks for them.
            copy.TestBuckets[id] = new(id, priority: 0);
            using var world = Open(copy, found);
            if (found.Count == 0) found.AddRange(TemplateCheck.Run(world, copy, bucket));
            problems.AddRange(found.Select(problem => $"TestBuckets[{id}]: {problem}"));
        }
        return problems;
    }

    /// <summary>Copies the data, since the setup changes the records that it links.</summary>
    private Data Copy()
    {
        var copy = new Data();
        var writing = new TTinyProtocol();
        Data.Write(writing);
        copy.Read(new TTinyProtocol(writing.Written.ToArray()));
        return copy;
    }

    /// <summary>Like <see cref="Open(Data)"/>, but adds what can't be linked to the problems.</summary>
    private Vantorial.Engine.World Open(Data data, List<string> problems)
    {
        problems.AddRange(Links.Check(data, Rules).Concat(Links.CheckFiles(data)).Concat(ColorCheck.Check(data)));
        var places = Members.Walk(data)
            .ToDictionary<(string Place, Record Record), Record, string>(entry => entry.Record, entry => entry.Place, ReferenceEqualityComparer.Instance);
        data.SetupFailed = (record, error) => problems.Add($"{places.GetValueOrDefault(record, record.Shape.WireName)}: {error.Message}");
        return Open(data);
    }

    /// <summary>Creates a world, and runs the client's setup in it.</summary>
    private static Vantorial.Engine.World Open(Data data)
    {
        var world = new Vantorial.Engine.World(new Vantorial.Engine.ManualTime());
        GameParts.AddTo(world);
        data.Context = new GameDataContext();
        data.Setup();
        return world;
    }

    /// <summary>Finds formulas that can't be evaluated.</summary>
    private static IEnumerable<string> Formulas(Data data)
    {
        foreach (var (place, formula) in Members.Walk(data).Select(entry => (entry.Place, entry.Record as Expression)))
        {
            if (formula is null) continue;
            string? problem = null;
            try
            {
                if (!double.IsFinite(formula.Compile(data.SharedExpressionContext).Evaluated)) problem = "comes to no number";
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException or InvalidOperationException) { problem = error.Message; }
            if (problem is not null) yield return $"{place}: {problem}";
        }
    }
}
