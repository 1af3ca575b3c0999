using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What has to be loaded before the skill can be seen.</summary>
public abstract partial class AbstractSkill
{
    /// <summary>Of it and of all that it can make or asks about: scene templates, pictures and icons.</summary>
    public void LoadSkillAsset(AssetLoader loader)
    {
        foreach (var skill in ReachableSkills(askedToo: true))
        {
            foreach (var asset in skill.Assets) loader.AddSync<ObjectTemplate>(asset);
            foreach (var (asset, isPicture) in skill.EffectAssets)
            {
                if (isPicture) loader.AddSync<Picture>(asset);
                else loader.AddSync<ObjectTemplate>(asset);
            }
            foreach (var icon in skill.Links.IconAssets)
                if (icon is not null) loader.AddSync<Picture>(icon);
        }
    }

    /// <summary>Only what its icons need.</summary>
    public void LoadIconPrefabs(AssetLoader loader)
    {
        foreach (var skill in ReachableSkills(askedToo: false))
        {
            foreach (var asset in skill.Assets) loader.AddSync<ObjectTemplate>(asset);
            foreach (var effect in skill.SkillEffects!)
                if (effect.SpriteAsset is { } sprite) loader.AddSync<Picture>(sprite);
        }
    }

    /// <summary>Null in place of a template that is not loaded.</summary>
    public List<ObjectTemplate?> GetSkillPrefabs(AssetLoader loader) => SkillDesc.Assets.ConvertAll(loader.GetSync<ObjectTemplate>);

    private protected abstract IEnumerable<ISkillDescriptor> ReachableSkills(bool askedToo);
}
