using Vantorial.Engine;

namespace QV;

/// <summary>Hides the raid bosses that leave a certain chest.</summary>
public sealed class BossFilterChestCheckbox : Component
{
    [Set] public required ButtonCheckbox Checkbox { get; init; }
    [Set] public required AsyncImage Image { get; init; }

    public BossFilterHelper.RewardFilterType RewardType { get; private set; }

    public bool IsFilterChecked() => Checkbox.IsChecked;

    public void Setup(BossFilterHelper.RewardFilterType rewardType, bool isChecked)
    {
        RewardType = rewardType;
        Image.Setup(ConfigManager.Data.Assets.GetValueOrDefault(BossFilterHelper.GetChestIDFromRewardType(rewardType)));
        Checkbox.Setup(isChecked);
        Object.Need<DarkenButton>().Setup(_ => Checkbox.Toggle());
    }
}
