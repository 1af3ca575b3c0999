namespace QV.Config;

public partial class SkillEffect
{
    private SharedExpressionContext? _context;

    public Asset? IconAsset { get; private set; }
    public Asset? SpriteAsset { get; private set; }
    public Asset? AssetAsset { get; private set; }

    /// <summary>The required skill types, or null if there are none.</summary>
    public BitSet<string>? WithTypeSet { get; private set; }

    public Expression ExValue => Value?.Compile(_context) ?? Expression.Zero;
    public Expression ExTurns => Turns?.Compile(_context) ?? Expression.Zero;
    public Expression ExCount => Count?.Compile(_context) ?? Expression.One;
    public Expression ExMod => Mod?.Compile(_context) ?? Expression.One;
    public Expression ExDuration => Duration?.Compile(_context) ?? Expression.MinusOne;
    public Expression ExAmount => Amount?.Compile(_context) ?? Expression.Zero;
    public Expression ExMultiply => Multiply?.Compile(_context) ?? Expression.One;
    public Expression ExVsHeroes => VsHeroes?.Compile(_context) ?? Expression.Zero;
    public Expression ExVsEnemies => VsEnemies?.Compile(_context) ?? Expression.Zero;
    public IReadOnlyList<Expression> ExPower => Expression.CompileAll(Power, _context);

    /// <summary>Creates an effect that is not part of a skill.</summary>
    public static SkillEffect GetSkillEffect(SkillEffectType type) => new(type);

    /// <param name="assets">Receives the assets that the effect needs.</param>
    public void Setup(Data data, List<EffectAsset> assets)
    {
        _context = data.SharedExpressionContext;
        WithTypeSet = WithTypes is { Count: > 0 } ? data.SkillTypeSet.Subset(WithTypes) : null;
        IconAsset = Need(Icon, isPicture: false);
        SpriteAsset = Need(Sprite, isPicture: true);
        AssetAsset = Need(Asset, isPicture: false);

        Asset? Need(string? id, bool isPicture)
        {
            var asset = Data.Link(data.Assets, id);
            if (asset is not null) assets.Add(new(asset, isPicture));
            return asset;
        }
    }
}
