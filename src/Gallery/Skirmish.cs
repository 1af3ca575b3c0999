using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// What matches do above the playable board: the hero of their affinity strikes, foes fall, others come, and now and then
/// one strikes back. It knows neither skills nor defeat.
/// </summary>
public sealed class Skirmish : Component
{
    private const int HeroLevel = 41, FoeLevel = 4;

    /// <summary>Units for a step to the side and to the back, in which formations count.</summary>
    private const float StepAside = 35, StepBack = 12;

    /// <summary>From which they come down.</summary>
    private const float Height = 330;

    /// <summary>Width and height for each foe, by how many they are.</summary>
    private static readonly Vector2[] Rooms = [new(210, 190), new(138, 165), new(104, 140)];

    /// <summary>Numbers that fly off one after the other begin in different places.</summary>
    private static readonly Vector3[] FlyoffPlaces = [new(0, 6, 0), new(-26, 26, 0), new(26, 16, 0)];

    private readonly Dictionary<AffinityID, (Profile.Hero Hero, Fighter Fighter)> _heroes = [];
    private readonly List<Foe> _foes = [];
    private Data _data = null!;
    private int _wave, _flying, _flyoffs;

    /// <summary>Ids of heroes, from left to right.</summary>
    [Set] public required string[] Team { get; init; }

    /// <summary>Ids of enemies, with a + between those who come together.</summary>
    [Set] public required string[] Waves { get; init; }

    [Set] public required SceneObject Heroes { get; init; }
    [Set] public required SceneObject Foes { get; init; }

    /// <summary>Above everybody: shots and numbers.</summary>
    [Set] public required SceneObject Air { get; init; }

    /// <summary>Everything that shakes when somebody is hit hard.</summary>
    [Set] public required ObjectShake Stage { get; init; }

    public IEnumerator Begin(Data data)
    {
        _data = data;
        foreach (var id in Team)
        {
            var hero = Profile.Hero.TempHero(data, id, 0, Math.Min(HeroLevel, data.Heroes[id].LevelMax), 0, null);
            var fighter = Heroes.Make("battle/hero").GetBelow<Fighter>()!;
            fighter.Figure.Data = Asset<FigureData>(hero.ConfigHero.HeroAsset.GetAnimAssetPath());
            _heroes[hero.ConfigHero.AffinityId] = (hero, fighter);
        }
        return NextWave();
    }

    // --- The heroes' side

    /// <param name="from">Where its gems are.</param>
    public void Strike(IMatchInfo match, Vector3 from)
    {
        Strike(match.PrimaryAffinity, match.PrimaryMatchCount, match.InfoGetSequenceCount(), from);
        if (match.SecondaryMatchCount > 0) Strike(match.SecondaryAffinity, match.SecondaryMatchCount, match.InfoGetSequenceCount(), from);
    }

    private void Strike(AffinityID affinity, int gems, int combo, Vector3 from)
    {
        if (!_heroes.TryGetValue(affinity, out var attacker))
        {
            // Hearts do everybody good.
            foreach (var (_, fighter) in _heroes.Values) fighter.Figure.Act("Cheer");
            Play("heal");
            return;
        }
        StartRoutine(attacker.Fighter.Strike());
        var target = _foes.Find(foe => foe.Health > 0) ?? _foes[^1];
        var points = Math.Round(attacker.Hero.Attack * FactorOf(gems, combo) * _data.AffinityDamageMultiplierAgainst(affinity, target.Enemy.AffinityId));
        target.Health = Math.Max(0, target.Health - points);
        var left = (float)(target.Health / target.MaxHealth);
        StartRoutine(Shoot(affinity, from, target.Fighter, () =>
        {
            ShowFlyoff(target, points, affinity);
            target.Plate.ShowHealth(left);
            if (left == 0 && !target.Fighter.IsDown) StartRoutine(Leave(target));
        }));
    }

    /// <summary>What long matches and combos are worth.</summary>
    private double FactorOf(int gems, int combo)
    {
        var rules = _data.Board;
        var length = gems < rules.MatchTilesMin ? (double)gems / rules.MatchTilesMin : 1 + (gems - rules.MatchTilesMin) * rules.MatchTilesMultiplier;
        return length * (1 + Math.Max(0, combo - rules.MatchComboMin + 1) * rules.MatchComboMultiplier * rules.ComboModifier);
    }

    private IEnumerator Shoot(AffinityID affinity, Vector3 from, Fighter target, Action? hit = null)
    {
        var effect = _data.Board.DefaultGemFamily.MaxRank(affinity, 0)!.AttackVFX.Asset;
        var shot = Asset<ObjectTemplate>(effect.GetAssetPath()).Make(Air).Need<ProjectileAttack>();
        shot.Configure(from, target.HitPlace, maxTimeout: 2, () =>
        {
            target.GetHit();
            Stage.Shake(0.12f);
            Play($"hit_{affinity.ToString().ToLowerInvariant()}");
            hit?.Invoke();
        });
        _flying++;
        yield return shot.PlayAnimation();
        _flying--;
    }

    private void ShowFlyoff(Foe foe, double points, AffinityID attacker)
    {
        var format = _data.GetFlyoffFormat(FlyoffFormat.NoStyle, points, attacker, foe.Enemy.AffinityId, isBlocked: false, isEvaded: false, isDefended: false)!;
        var number = Air.Make("effects/flyoff");
        number.Transform.Position = foe.Fighter.HitPlace + FlyoffPlaces[_flyoffs++ % FlyoffPlaces.Length];
        number.Need<Flyoff>().Show(format, points, _data.Affinities[attacker]);
    }

    // --- The foes' side

    /// <summary>When everything has landed: the next ones come, or those whose turn it is strike.</summary>
    public IEnumerator EndTurn()
    {
        while (_flying > 0) yield return null;
        if (_foes.TrueForAll(foe => foe.Health <= 0))
        {
            while (_foes.Exists(foe => foe.Plate.Object.ActiveInTree)) yield return null;
            yield return NextWave();
            yield break;
        }
        foreach (var foe in _foes)
        {
            if (foe.Health <= 0) continue;
            if (--foe.Turns > 0)
            {
                foe.Plate.ShowTurns(foe.Turns);
                continue;
            }
            yield return foe.Fighter.Strike();
            Play("EnemyHeroAttack");
            var target = _heroes.Values.ElementAt(World.Random.Next(_heroes.Count)).Fighter;
            yield return Shoot(foe.Enemy.AffinityId, foe.Fighter.Figure.BonePosition("Attack"), target);
            foe.Plate.ShowTurns(foe.Turns = foe.Enemy.Turn);
        }
    }

    private IEnumerator NextWave()
    {
        foreach (var foe in _foes) foe.Fighter.Object.Parent!.Destroy();
        _foes.Clear();
        var ids = Waves[_wave++ % Waves.Length].Split('+');
        var formation = _data.EnemyFormations!.Values.First(places => places.Count == ids.Length);
        _foes.AddRange(ids.Select(id => new Foe(_data.Enemies[id], Foes.Make("battle/foe"))));
        foreach (var (foe, place) in _foes.Zip(formation)) Prepare(foe, place);
        foreach (var foe in _foes) yield return Enter(foe);
    }

    private void Prepare(Foe foe, EnemyFormation place)
    {
        var figure = foe.Fighter.Figure;
        figure.Data = Asset<FigureData>(foe.Enemy.HeroAsset.GetAnimAssetPath());
        foe.Plate.Show(_data.Affinities[foe.Enemy.AffinityId], foe.Turns);
        var room = Rooms[_foes.Count - 1] / figure.Bounds.Size;
        figure.Transform.LocalScale = new(Math.Min(1, Math.Min(room.X, room.Y)));
        figure.Object.Parent!.Rect.AnchoredPosition = new((float)place.PositionX * StepAside, 0);
        figure.Object.Rect.AnchoredPosition += new Vector2(0, (float)place.PositionZ * StepBack + Height);
    }

    /// <summary>Down from the flies, as puppets come.</summary>
    private IEnumerator Enter(Foe foe)
    {
        const float Seconds = 0.3f;
        var place = foe.Fighter.Object.Rect;
        yield return place.MoveTo(place.AnchoredPosition - new Vector2(0, Height), Seconds, Ease.In);
        Play("EnemyLand");
        Stage.Shake(0.15f);
        var size = place.LocalScale;
        place.LocalScale = size * new Vector3(1.14f, 0.84f, 1);
        place.ScaleTo(size, 0.3f, Ease.BackOut);
    }

    private IEnumerator Leave(Foe foe)
    {
        yield return foe.Fighter.Fall();
        var burst = Asset<ObjectTemplate>(foe.Enemy.DeathFxAsset.GetAssetPath()).Make(Air);
        burst.Transform.Position = foe.Fighter.Figure.BonePosition("Focus");
        burst.SendDown("SetColor", Color.Parse(_data.Affinities[foe.Enemy.AffinityId].BaseColorHex));
        Play("EnemyExplode");
        foe.Plate.Object.Parent!.Active = false;
    }

    private void Play(string sound) => AudioManager.Instance.PlayOneShot(Asset<SoundClip>($"sounds/battle/{sound}"));

    private T Asset<T>(string path) where T : class => World.Service<Assets>().Get<T>(path);

    private sealed class Foe(Enemy enemy, SceneObject view)
    {
        public Enemy Enemy { get; } = enemy;
        public Fighter Fighter { get; } = view.GetBelow<Fighter>()!;
        public FoePlate Plate { get; } = view.GetBelow<FoePlate>()!;
        public double MaxHealth { get; } = enemy.HealthAsDouble + enemy.HealthGrowth * FoeLevel;

        /// <summary>With all that is still on its way to it.</summary>
        public double Health { get; set; } = enemy.HealthAsDouble + enemy.HealthGrowth * FoeLevel;

        public int Turns { get; set; } = enemy.InitialTurn;
    }
}
