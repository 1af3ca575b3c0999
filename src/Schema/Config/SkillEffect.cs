namespace QV.Config;

public partial class SkillEffect
{
    private SharedExpressionContext? _context;

    public Asset? IconAsset { get; private set; }
    public Asset? SpriteAsset { get; private set; }
    public Asset? AssetAsset { get; private set; }

    /// <summary>Null when it doesn't ask for types.</summary>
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

    /// <summary>One that no skill has written down.</summary>
    public static SkillEffect GetSkillEffect(SkillEffectType type) => new(type);

    /// <param name="assets">Gets what the effect needs loaded.</param>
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
