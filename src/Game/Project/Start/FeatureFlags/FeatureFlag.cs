namespace Vorn.Project;

/// <summary>What an environment can switch on or off. The numbers stand in stored settings.</summary>
public enum FeatureFlag
{
    WondeDisabled = 1,
    AllowRealTimeShadowsOnLowEndDevices = 4,
    AllowRegisterAsParentOnSettingsMenu = 5,
    SeasonsEnabled = 8,
}
