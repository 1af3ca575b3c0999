using System.Numerics;
using System.Text.RegularExpressions;
using QV;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>Plays the game through its input alone: opens all places by turns, scrolls, taps what it finds there, and fights battles to the end.</summary>
internal sealed partial class RandomPlayer(OffscreenGame game, Random random)
{
    private const int Second = 60, PausesBetween = 20;

    private const int ActsAtPlace = 8, PlacesBetweenBattles = 4, Looks = 60;

    /// <summary>The player wins most missions there.</summary>
    private const int EasyRegions = 3;

    /// <summary>An act at a screen that can't be left must not last for ever.</summary>
    private const int MostActs = 60;

    private readonly Queue<string> _places = new();

    /// <summary>The last battle that was counted. Weak, since a battle keeps its whole screen in memory.</summary>
    private readonly WeakReference<object?> _battle = new(null);

    private int _acts = ActsAtPlace;

    public int Screens { get; private set; }
    public int Battles { get; private set; }
    public int Errors { get; private set; }

    private World World => game.World;

    private static bool IsOnWayToBattle => SceneManager.Instance.CurrentScene is QV.Scene.HelperSelection or QV.Scene.BattlePreparation;

    /// <summary>Does one thing, then waits for a moment.</summary>
    public void Act()
    {
        if (game.TakeError() is not null) Errors++;
        _acts++;
        if (PopupManager.Instance.PopupIsActive || ModalManager.Instance.ModalIsActive) Answer();
        else if (SceneManager.Instance.SceneController is BattleSceneController { Battle: var battle }) Fight(battle);
        else if (IsOnWayToBattle && _acts < MostActs) Touch(WayToBattle());
        else if (_acts > ActsAtPlace && !SceneManager.Instance.ProcessingPendingSceneRecords) OpenNext();
        else Explore();
        // Now and then, people read a page.
        Wait(random.Next(PausesBetween) == 0 ? 5 * Second : random.Next(10, Second));
    }

    private void OpenNext()
    {
        _acts = 0;
        if (Screens++ % PlacesBetweenBattles == 0)
        {
            var data = ConfigManager.Data;
            var missions = data.Regions.Values.Where(static region => region.IndexInWorld < EasyRegions)
                .SelectMany(region => data.RegionMissionIdsLookup[region.RegionId].MissionIds).ToList();
            MissionFlow.Prepare(data.Missions[missions[random.Next(missions.Count)]]);
            return;
        }
        if (_places.Count == 0)
            foreach (var name in NavigationUtil.Names.OrderBy(_ => random.Next())) _places.Enqueue(name);
        if (NavigationUtil.ModelForSceneLocation(_places.Dequeue()) is { } model) NavigationUtil.Open(model);
    }

    private void Explore()
    {
        switch (random.Next(10))
        {
            case < 5 when Touch(Purpose()): break;
            case < 7: Touch(null); break;
            default: Scroll(); break;
        }
    }

    private void Answer()
    {
        if (_acts > MostActs) NavigationUtil.CloseModals();
        if (random.Next(3) > 0 && Touch(random.Next(2) == 0 ? Purpose() : null)) return;
        Push(new InputEvent.KeyPressed(Key.Escape, false, false));
        Push(new InputEvent.KeyReleased(Key.Escape));
    }

    private void Fight(BattleController battle)
    {
        if (battle.HasBattle && !(_battle.TryGetTarget(out var last) && last == battle.Battle))
        {
            _battle.SetTarget(battle.Battle);
            Battles++;
        }
        if (battle.BoardRenderController.Live() is not { UserInteractionEnabled: true, TouchInput.RenderCamera: { } camera } board
            || battle.ActiveStateName is not ("GamerWaitForFirstMatch" or "GamerWaitForTimeout"))
        {
            // Also hurries the rewards after the battle.
            if (battle.HasBattle && !battle.Running) Touch(Purpose());
            return;
        }
        if (random.Next(4) == 0) TapHero(battle);
        var moves = new List<PossibleMove>();
        board.SwapController.FindMoves(moves);
        if (moves.Count == 0) return;
        var move = moves.MaxBy(static move => move.Moved.Count + move.Met.Count);
        Drag(PlaceOf(move.Start), PlaceOf(move.Start + move.Dir.Offset()));

        Vector2 PlaceOf(BoardCoord coord)
        {
            var place = camera.WorldToScreen(board.RenderBoard.BoardCoordToWorld(coord));
            return new(place.X, place.Y);
        }
    }

    /// <summary>Two taps start the skill of a charged hero.</summary>
    private void TapHero(BattleController battle)
    {
        if (battle.BattleTeamView.Live() is not { } row) return;
        foreach (var hero in battle.Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: false))
        {
            if (!battle.Battle.CanActivate(hero) || row.GetTeamHeroView(hero).Live() is not { } view) continue;
            for (var tap = 0; tap < 2; tap++) Tap(World.Pointer.PlaceOf(view.Object));
            return;
        }
    }

    private void Scroll()
    {
        var place = new Vector2(random.Next(World.Screen.Width), World.Screen.Height / 2f);
        Drag(place, place with { Y = random.Next(World.Screen.Height) });
    }

    /// <summary>Taps something that can be touched now.</summary>
    /// <param name="wish">The paths of the objects that come into question. Null for all.</param>
    /// <returns>Whether there was something.</returns>
    private bool Touch(Regex? wish)
    {
        var targets = World.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<InteractiveItem>()).Select(static item => item.Object)
            .Where(target => wish?.IsMatch(target.Path) != false).ToList();
        for (var look = 0; look < Looks && targets.Count > 0; look++)
        {
            var target = targets[random.Next(targets.Count)];
            var place = World.Pointer.PlaceOf(target);
            if (place.X < 0 || place.Y < 0 || place.X >= World.Screen.Width || place.Y >= World.Screen.Height) continue;
            if (!IsBelow(World.Pointer.Find(place), target)) continue;
            Tap(place);
            return true;
        }
        return false;
    }

    private static bool IsBelow(SceneObject? hit, SceneObject target)
    {
        for (; hit is not null; hit = hit.Parent)
            if (hit == target) return true;
        return false;
    }

    private void Tap(Vector2 place)
    {
        Push(new InputEvent.PointerDown(place));
        Push(new InputEvent.PointerUp(place));
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        const int steps = 8;
        Push(new InputEvent.PointerDown(from));
        for (var i = 1; i <= steps; i++) Push(new InputEvent.PointerMoved(Vector2.Lerp(from, to, (float)i / steps)));
        Push(new InputEvent.PointerUp(to));
    }

    private void Push(InputEvent input)
    {
        World.Pointer.Push(input);
        game.Frame();
    }

    private void Wait(int frames)
    {
        for (var frame = 0; frame < frames; frame++) game.Frame();
    }

    [GeneratedRegex(@"Item-\w+-\d+$|/battle$")]
    private static partial Regex WayToBattle();

    /// <summary>What people press who want something: the way to a battle, cards to choose, and the button that does it.</summary>
    [GeneratedRegex(@"TemplateMissionView/button$|MissionPopover.*/DarkenButton$|(Row|View|Card)\(Spawned\)$|RaidBossListRow$|QuestMapMissionButton.*/button$"
        + "|/(accept|again|all|apply|attack|awaken|battle|buy|change|claim|confirm|continue|craft|dispatch|draw|equip|evolve|find|join|material"
        + "|powerUp|raid|recordNext|send|take|thank|upgrade|viewResults|tab.*)$")]
    private static partial Regex Purpose();
}
