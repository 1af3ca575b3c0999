using System.Numerics;
using SkiaSharp;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The whole game, from its loading screen on, in the hands of somebody who tries everything and waits for nothing.</summary>
public sealed class RestlessPlayerTests
{
    private const int Moves = 250;

    /// <summary>Frames of 1/60 s that every way between two screens ends in, however long it takes on a busy machine.</summary>
    private const int LongestWay = 600;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Wherever_one_taps_the_game_goes_on_and_nothing_stays_behind(int seed)
    {
        using var game = new TestGame();
        using var player = new RestlessPlayer(game, seed);
        player.GoHome();
        var home = player.Scenes;

        for (var move = 0; move < Moves; move++)
        {
            player.Move();
            if (move % 25 == 24) player.UntilQuiet();
        }
        player.GoHome();
        Assert.Equal(home, player.Scenes);
    }

    private sealed class RestlessPlayer : IDisposable
    {
        private readonly TestGame _game;
        private readonly Random _random;
        private readonly List<string> _moves = [];
        private readonly IDisposable _entered;
        private SKSurface _picture = null!;

        private World World => _game.World;

        /// <summary>All that are open, by name.</summary>
        public string Scenes => string.Join(' ', World.Scenes.Select(scene => scene.Name).Order());

        public RestlessPlayer(TestGame game, int seed)
        {
            (_game, _random) = (game, new(seed));
            _entered = World.Enter();
            World.Random = new(seed);
            GameParts.AddTo(World);
            Resize();
            World.Load("LoadingScreen");
        }

        public void Move()
        {
            var (from, to) = (Place(), Place());
            switch (_random.Next(14))
            {
                case < 6:
                    Note($"tap {from}");
                    World.Tap(from);
                    break;
                case 6:
                    Note($"two quick taps {from} {to}");
                    World.Tap(from);
                    World.Tap(to);
                    break;
                case 7 or 8:
                    Note($"drag {from} {to}");
                    World.Drag(from, to, _random.Next(1, 12));
                    break;
                case 9:
                    Note("back");
                    World.Type(Key.Escape);
                    break;
                case 10:
                    Note("another window");
                    Resize();
                    break;
                case 11:
                    Note("a modal of its own accord");
                    ModalManager.Instance.PushModal(new NamedPlaceModel(Scene.HeroMaxModal));
                    break;
                case 12 when _random.Next(8) == 0:
                    Note("a new session");
                    ChromeManager.Instance.RestartApp("Loading...");
                    break;
                default:
                    Note("wait");
                    Frames(_random.Next(120));
                    break;
            }
            Frames(_random.Next(20));
        }

        public void UntilQuiet()
        {
            for (var frame = 0; !IsQuiet; frame++)
            {
                if (frame == LongestWay) Fail($"the game does not come to rest; touches {(World.Pointer.Enabled ? "arrive" : "are blocked")}, open are {Scenes}");
                if (frame % 20 == 19) AnswerPopup();
                Frames(1);
            }
        }

        public void GoHome()
        {
            UntilQuiet();
            PopupManager.Instance.ClearAllPopups();
            ModalManager.Instance.ClearAllModals();
            SceneManager.Instance.PushScene(new MainMenuSceneModel());
            UntilQuiet();
            // Who comes home may be told what is new.
            ModalManager.Instance.ClearAllModals();
            UntilQuiet();
        }

        public void Dispose()
        {
            _picture.Dispose();
            _entered.Dispose();
        }

        /// <summary>The game may ask, and waits: whatever button, one of them leads on.</summary>
        private void AnswerPopup()
        {
            if (!World.Pointer.Enabled || PopupManager.Instance.PopupController is not { } popup) return;
            var buttons = popup.SceneObject.GetAllBelow<InteractiveItem>();
            if (buttons.Count == 0) return;
            Note("an answer");
            World.Tap(buttons[_random.Next(buttons.Count)].Object);
        }

        private bool IsQuiet => !PopupManager.Instance.PopupIsActive && World.Pointer.Enabled && !SceneManager.Instance.ProcessingPendingSceneRecords && !ModalManager.Instance.IsMoving
            && SceneManager.Instance.SceneController is not (null or LoadingSceneController);

        private void Frames(int count)
        {
            for (; count > 0; count--)
            {
                World.Run();
                // What is read or asked beside the game takes real time, which must not count.
                var patience = DateTime.UtcNow.AddSeconds(10);
                while (World.Service<Workers>().AreBusy && DateTime.UtcNow < patience) Thread.Sleep(1);
            }
            World.Renderer.Draw(_picture.Canvas);
            lock (_game.Log)
                if (_game.Log.Find(line => line.StartsWith("Error", StringComparison.Ordinal)) is { } error) Fail(error);
        }

        private void Resize()
        {
            (World.Screen.Width, World.Screen.Height) = (_random.Next(80, 240), _random.Next(160, 480));
            _picture?.Dispose();
            _picture = SKSurface.Create(new SKImageInfo(World.Screen.Width, World.Screen.Height));
        }

        private Vector2 Place() => new(_random.Next(World.Screen.Width), _random.Next(World.Screen.Height));

        private void Note(string move) => _moves.Add($"{move} on {SceneManager.Instance.CurrentScene}");

        private void Fail(string reason) => Assert.Fail($"{reason}\nafter {_moves.Count} moves, lately:\n{string.Join('\n', _moves.TakeLast(12))}");
    }
}
