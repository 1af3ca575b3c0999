using Vantorial.Engine;

namespace QV;

/// <summary>Shows or hides its object depending on the reactions of the component beside it.</summary>
public abstract class ReactiveVisibility : TemplateAssetElement
{
    public enum Operation { Equal, Contains, StartsWith, EndsWith }

    [Set] public bool Invert { get; set; }
    [Set(Name = "operation")] public Operation Comparison { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var reactions = Object.Components.OfType<IVisibilityReaction>().ToArray();
        if (reactions.Length > 1) throw new InvalidOperationException("Too many targets for the visibility to be parsed");
        if (reactions is [var reaction]) reaction.SetReactionDelegate(ReactionHandler);
    }

    protected abstract void ReactionHandler(string reaction);

    /// <summary>Shows the object if the reaction is the expected one.</summary>
    protected void ReactionComparer(string target, string generated)
    {
        var isMatch = Comparison switch
        {
            Operation.Equal => target == generated,
            Operation.Contains => target.Contains(generated, StringComparison.Ordinal),
            Operation.StartsWith => target.StartsWith(generated, StringComparison.Ordinal),
            Operation.EndsWith => target.EndsWith(generated, StringComparison.Ordinal),
            _ => throw new InvalidOperationException($"The operation '{Comparison}' is not being parsed. Parse at ReactiveVisibility.ReactionHandler()."),
        };
        Object.Active = isMatch != Invert;
    }
}
