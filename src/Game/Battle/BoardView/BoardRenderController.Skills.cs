using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Effects of skills on the board: they change gems, add statuses, and shuffle the board.</summary>
public sealed partial class BoardRenderController
{
    private const string StatusTag = "Status";

    private readonly List<BoardGemFX> _gemFXInstances = [];
    private readonly List<BoardGemFX> _tileFXInstances = [];

    /// <summary>The templates by path; null for those without effects for the board.</summary>
    private readonly Dictionary<string, SceneObject?> _skillFX = [];
    private SceneObject? _skillFXRoot;
    private bool _isShuffling;

    public IEnumerator DestroyGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = Math.Max((int)effect.ExCount, 1);
        List<BoardGem> gems;
        if (skill.CandidateGems.Count > 0) gems = skill.GetGemCandidates(count);
        else if (skill.PickedGems.Count > 0)
        {
            gems = [.. skill.PickedGems];
            skill.PickedGems.Clear();
        }
        else gems = ChooseAtRandom(skill, effect, skill.GetSkillSourceAffinity(effect), skill.GetSkillAffinity(effect), count, excludeStatusGems: false);
        RemoveGone(gems);
        foreach (var gem in gems) PlaceFX(GetFXTemplate(DestroyFX, gem.Affinity), gem);
        MatchBoard.ClearGems(gems);
        RenderBoard.RefreshGems(gems, false);
        Play(BoardSoundEffects.SpecialDropTile);
        yield return PerformDrop(Refill(null));
    }

    /// <summary>Upgrades gems.</summary>
    public IEnumerator ConvertGem(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = CountOf(effect);
        int rank = effect.ExValue;
        var gems = Chosen(skill, count);
        if (gems is not null) MatchBoard.UpgradeGems(gems, rank);
        else if (skill.GemsPicked) gems = [];
        else
        {
            gems = MatchBoard.UpgradeRandomGems(Math.Max(count, 1), rank, skill.GetSkillAffinity(effect), effect.Pattern);
            skill.AddGemCount(gems.Count);
        }
        RemoveGone(gems);
        if (gems.Count == 0) yield break;
        Play(BoardSoundEffects.SpecialDropTile);
        RenderBoard.RefreshGems(gems, true);
        CreateUpgradeFX(gems);
        RenderBoard.RefreshGems(gems, false);
        skill.AddPickedGems(gems);
        var freed = gems.FindAll(gem => gem.Status is { } status && !IsKept(status, effect));
        foreach (var gem in freed) gem.ClearGemStatus(removed: true);
        RenderBoard.RefreshGems(freed, false);
        UpdateGemStatusFX();
    }

    /// <summary>Changes gems to the affinity of the skill.</summary>
    public IEnumerator PlaceGem(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = CountOf(effect);
        var gems = Choose(skill, effect, count, Math.Max(count, 1), excludeStatusGems: true);
        if (gems.Count == 0) yield break;
        var (affinity, rank) = (skill.GetSkillAffinity(effect), effect.Value is null ? -1 : (int)effect.ExValue);
        foreach (var gem in gems) Change(gem, effect, () => gem.SetAffinity(affinity, rank));
        ShowTransformed(skill, gems);
    }

    /// <summary>Changes gems to another family.</summary>
    public IEnumerator GemFamily(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = Math.Max((int)effect.ExCount, 1);
        var wereGiven = skill.PickedGems.Count > 0 || skill.CandidateGems.Count > 0;
        var gems = Choose(skill, effect, count, count, excludeStatusGems: true);
        if (gems.Count == 0 || !ConfigManager.Data.GemFamilies.TryGetValue(effect.Family ?? "", out var family)) yield break;
        int minRank = effect.ExValue;
        foreach (var gem in gems)
        {
            var affinity = effect.Affinity;
            if (affinity == AffinityID.Any && wereGiven) affinity = gem.BaseAffinity;
            // Searches only the family and its descendants.
            if (family.AnyRank(affinity, Math.Max(gem.GemType.Rank, minRank), Config.MatchType.NoMatch, family) is { } type)
                Change(gem, effect, () => gem.SetGemType(type));
        }
        ShowTransformed(skill, gems);
    }

    public IEnumerator ModifyDropRate(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        float multiplier = effect.ExValue;
        int limit = effect.ExCount;
        if (multiplier != 0)
            MatchBoard.AddTileDropModifier(new(skill, skill.GetSkillAffinity(effect), multiplier, limit is 0 or 1 ? TileDropModifier.NoLimit : limit));
        yield break;
    }

    public IEnumerator GemStatusEffect(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = Math.Max((int)effect.ExCount, 1);
        var gems = Choose(skill, effect, count, count, excludeStatusGems: true);
        foreach (var gem in gems)
        {
            if (gem.Status is not null) ClearGemStatusFX(gem);
            ShowStatus(gem, skill, gem.AddGemStatus(effect, skill, Skew));
        }
        skill.AddPickedGems(gems);
    }

    public IEnumerator CleanseGemStatus(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = Math.Max((int)effect.ExCount, 1);
        var gems = Chosen(skill, count);
        if (gems is null)
        {
            var affinities = Data.AffinitySet(skill.GetSkillAffinity(effect), skill.GetSkillSourceAffinity(effect));
            gems = skill.GemsPicked ? [] : MatchBoard.GetRandomStatusGems(affinities, count, effect.Pattern);
            skill.AddGemCount(gems.Count);
        }
        RemoveGone(gems);
        gems.Shuffle(MatchBoard.BoardConfig.Random);
        var cleansed = gems.FindAll(gem => gem.Status is not null);
        foreach (var gem in cleansed)
        {
            gem.Status!.Removed = false;
            ClearGemStatusFX(gem);
            gem.ClearGemStatus(removed: false);
        }
        skill.AddPickedGems(gems);
        RenderBoard.RefreshGems(cleansed, false);
    }

    public IEnumerator TileArmor(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        skill.AddBattleActivation(new ConsumableBattleMechanic(effect, skill));
        return TileStatusEffect(host, skill, effect, resolveThese);
    }

    public IEnumerator TileStatusEffect(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        var count = Math.Max((int)effect.ExCount, 1);
        var gems = Choose(skill, effect, count, count, excludeStatusGems: false, keepGone: true);
        if (gems.Count == 0) yield break;
        foreach (var gem in gems)
            if (MatchBoard.IsValidBoardCoord(gem.Coord)) ShowStatus(skill, MatchBoard.AddTileStatus(gem.Coord, skill, effect, Skew));
        skill.AddPickedGems(gems);
        Play(BoardSoundEffects.SpecialDropTile);
    }

    public IEnumerator Shuffle(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => Shuffle();

    /// <summary>Replaces all gems except for power gems, with an animation.</summary>
    public IEnumerator Shuffle()
    {
        // This also runs during the player's move, when no move is left.
        CancelTouch();
        _isShuffling = true;
        try
        {
            yield return DropNewBoard();
        }
        finally { _isShuffling = false; }
    }

    private IEnumerator DropNewBoard()
    {
        var kept = MatchBoard.GetPowerGems();
        yield return PerformDropClear();
        if (!SwapController.FillPlayableBoard(kept)) World.Log.Warning("no board with a move could be found for the rules of this battle");
        RenderBoard.PlaceAllGems();
        RenderBoard.PrepareForDropOn(2, 0.25f);
        yield return Pause(0.1f);
        _initialTilesDropped = false;
        yield return PerformDropInitialTiles();
    }

    // --- The gems of an effect

    private int Skew => Controller.Turns.PastMatch ? 1 : 0;

    private static int CountOf(SkillEffect effect) => effect.Count is null ? 0 : effect.ExCount;

    /// <summary>Returns the gems that earlier effects of the skill have selected or added as candidates; null if there are none.</summary>
    private static List<BoardGem>? Chosen(AbstractSkill skill, int count) =>
        skill.PickedGems.Count > 0 ? [.. skill.PickedGems] : skill.CandidateGems.Count > 0 ? skill.GetGemCandidates(count) : null;

    /// <param name="count">The number of candidates to use; 0 for all.</param>
    /// <param name="randomCount">The number of random gems to use if none were selected.</param>
    private List<BoardGem> Choose(AbstractSkill skill, SkillEffect effect, int count, int randomCount, bool excludeStatusGems, bool keepGone = false)
    {
        var gems = Chosen(skill, count)
            ?? ChooseAtRandom(skill, effect, skill.GetSkillAffinity(effect), skill.GetSkillSourceAffinity(effect), randomCount, excludeStatusGems);
        if (!keepGone) RemoveGone(gems);
        return gems;
    }

    private List<BoardGem> ChooseAtRandom(AbstractSkill skill, SkillEffect effect, AffinityID exclude, AffinityID specific, int count, bool excludeStatusGems)
    {
        if (skill.GemsPicked) return [];
        var gems = MatchBoard.GetRandomBoardGems(Data.AffinitySet(exclude, specific), count, effect.Pattern, excludeStatusGems);
        skill.AddGemCount(gems.Count);
        return gems;
    }

    private static void RemoveGone(List<BoardGem> gems) => gems.RemoveAll(gem => gem is null or { Destroyed: true });

    /// <summary>Whether the effect keeps this status.</summary>
    private static bool IsKept(BattleGemStatus status, SkillEffect effect) =>
        effect.WithTypeSet is { } types && status.OwnerSkill is AbstractSkill owner && owner.TypeSet.Intersects(types);

    private void Change(BoardGem gem, SkillEffect effect, Action change)
    {
        change();
        if (PlaceFX(GetFXTemplate(TransformFX, gem.Affinity), gem) is { } burst) RenderBoard.GetGemRenderer(gem)?.AttachVFX(burst.Transform);
        if (gem.Status is { } status && !IsKept(status, effect)) gem.ClearGemStatus(removed: true);
    }

    private void ShowTransformed(AbstractSkill skill, List<BoardGem> gems)
    {
        RenderBoard.RefreshGems(gems, true);
        skill.AddPickedGems(gems);
        Play(BoardSoundEffects.SpecialDropTile);
        UpdateGemStatusFX();
    }

    // --- Effects that show statuses

    /// <summary>The first template of the skill that has effects for gems or tiles, or null.</summary>
    private SceneObject? GetFXPrefab(AbstractSkill skill)
    {
        foreach (var asset in skill.SkillDesc.Assets)
        {
            var path = asset.GetAssetPath();
            if (!_skillFX.TryGetValue(path, out var effects)) _skillFX[path] = effects = Load(path);
            if (effects.IsAlive()) return effects;
        }
        return null;

        SceneObject? Load(string path)
        {
            if (!_poolRoots.IsAlive() || Controller.Scene?.GetFromPreloadCache<ObjectTemplate>(path) is not { } template) return null;
            // Templates stay below an inactive object, so that only their copies run.
            if (!_skillFXRoot.IsAlive()) _skillFXRoot = new("Skill Effects", _poolRoots) { Active = false };
            var instance = template.Make(_skillFXRoot);
            if (instance.GetBelow<BoardGemFX>(inactiveToo: true) is not null) return instance;
            instance.Destroy();
            return null;
        }
    }

    private void ShowStatus(BoardGem gem, AbstractSkill skill, BattleGemStatus status)
    {
        if (RenderBoard.GetGemRenderer(gem) is not { } view || GetGemFX(GetFXPrefab(skill), gem.BaseAffinity, status.Status) is not { } template) return;
        var effect = CopyOf(template);
        Tint(effect, gem.BaseAffinity);
        var depth = template.Transform.LocalPosition.Z;
        effect.Transform.Position = GetFxPos(gem.Coord, depth);
        var fx = effect.GetOrAdd<BoardGemFX>();
        fx.Gem = gem;
        fx.GemStatus = status;
        fx.VfxType = StatusTag;
        fx.Power = (float)skill.Power;
        fx.TemplateLocalZ = depth;
        SetSkill(effect, skill);
        view.AttachVFX(effect.Transform);
        effect.SetParent(RenderBoard.GetTile(gem.Coord), keepPlace: true);
        status.Vfx = effect;
        _gemFXInstances.Add(fx);
    }

    private void ShowStatus(AbstractSkill skill, BattleTileStatus status)
    {
        if (!HasScreen) return;
        if (GetTileFX(GetFXPrefab(skill), status.Status) is not { } template)
        {
            World.Log.Error($"{skill} GemFX asset did not contain matching FX type:{status.SkillEffect.Type}");
            return;
        }
        var effect = CopyOf(template);
        var fx = effect.GetOrAdd<BoardGemFX>();
        (fx.Coord, fx.TileStatus) = (status.Coord, status);
        SetSkill(effect, skill);
        effect.Transform.Position = GetFxPos(status.Coord, template.Transform.LocalPosition.Z);
        effect.SetParent(RenderBoard.GetTile(status.Coord), keepPlace: true);
        _tileFXInstances.Add(fx);
    }

    /// <summary>Sets the skill whose values the effect shows.</summary>
    private static void SetSkill(SceneObject effect, AbstractSkill skill)
    {
        foreach (var part in effect.GetAllBelow<SkillStatus>(inactiveToo: true)) part.Skill ??= skill;
    }

    /// <summary>Ends the effect of a gem's status.</summary>
    public void ClearGemStatusFX(BoardGem gem)
    {
        for (var i = _gemFXInstances.Count - 1; i >= 0; i--)
        {
            var effect = _gemFXInstances[i];
            if (effect.IsAlive() && effect.Gem != gem) continue;
            _gemFXInstances.RemoveAt(i);
            if (!effect.IsAlive()) continue;
            effect.Kill();
            return;
        }
    }

    /// <summary>Updates the effects to the current statuses of gems.</summary>
    public void UpdateGemStatusFX()
    {
        for (var i = _gemFXInstances.Count - 1; i >= 0; i--)
        {
            var effect = _gemFXInstances[i];
            if (effect.IsAlive() && effect.Gem is { Destroyed: false } gem && gem.Status == effect.GemStatus) effect.UpdateGemFX();
            else End(_gemFXInstances, i);
        }
    }

    /// <param name="decrement">Whether a turn has ended.</param>
    public void UpdateTileStatusFX(bool decrement)
    {
        for (var i = _tileFXInstances.Count - 1; i >= 0; i--)
        {
            var effect = _tileFXInstances[i];
            if (!effect.IsAlive() || !effect.IsTile || MatchBoard.BoardStatus[effect.Coord.X, effect.Coord.Y] != effect.TileStatus) End(_tileFXInstances, i);
            else if (decrement) effect.UpdateGemFX();
        }
    }

    private static void End(List<BoardGemFX> effects, int index)
    {
        var effect = effects[index];
        effects.RemoveAt(index);
        if (effect.IsAlive()) effect.Kill();
    }

    // --- Statuses end with their skill

    public IEnumerator? FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info) => EndStatusesOf(skill, info);
    public IEnumerator? FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info) => EndStatusesOf(skill, info);

    private IEnumerator? EndStatusesOf(AbstractSkill skill, Dictionary<string, object?> info)
    {
        if (!_hasConfiguredBoard || info.GetValueOrDefault("eventname") is not ("Deactivate" or "Dispel")) return null;
        var removed = info["eventname"] is "Deactivate";
        foreach (var gem in MatchBoard.GetStatusGems())
            if (gem.Status!.OwnerSkill == skill) gem.ClearGemStatus(removed);
        UpdateGemStatusFX();
        return null;
    }
}
