using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Loads the assets of the skill.</summary>
public abstract partial class AbstractSkill
{
    /// <summary>Loads the templates, pictures and icons of the skill, and of all skills that it can create or refer to.</summary>
    public void LoadSkillAsset(AssetLoader loader)
    {
        foreach (var skill in ReachableSkills(includeTriggers: true))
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

    /// <summary>Loads only the assets of its icons.</summary>
    public void LoadIconPrefabs(AssetLoader loader)
    {
        foreach (var skill in ReachableSkills(includeTriggers: false))
        {
            foreach (var asset in skill.Assets) loader.AddSync<ObjectTemplate>(asset);
            foreach (var effect in skill.SkillEffects!)
                if (effect.SpriteAsset is { } sprite) loader.AddSync<Picture>(sprite);
        }
    }

    /// <summary>Returns the templates. Those that are not loaded are null.</summary>
    public List<ObjectTemplate?> GetSkillPrefabs(AssetLoader loader) => SkillDesc.Assets.ConvertAll(loader.GetSync<ObjectTemplate>);

    private protected abstract IEnumerable<ISkillDescriptor> ReachableSkills(bool includeTriggers);
}
