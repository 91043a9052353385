/*
 * Makes a row's small link buttons, one per kind: Build adds the button with its icon and hands
 * over the kind, and OnCreate asks the backend for the address, then either sets the click or
 * hides the button.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Settings;

/// <summary>Leads to a page about the game, if the backend names one. Without it the button is not there.</summary>
public sealed class SocialButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum SocialButtonTypeEnum
    {
        /// <summary>
        /// The names matter beyond the code: in lower case they are the keys the backend is asked
        /// for, so renaming a value asks for another link.
        /// </summary>
        SOCIAL_1 = 1,
        SOCIAL_2,
        SOCIAL_3,
        FORUM,
        SOCIAL_4,
        SOCIAL_5,
    }

    /// <summary>
    /// Needs an entry for each value of the enum; Build throws for a kind without one.
    /// </summary>
    private static readonly Dictionary<SocialButtonTypeEnum, string> Icons = new()
    {
        [SocialButtonTypeEnum.SOCIAL_1] = "icons/spirit",
        [SocialButtonTypeEnum.SOCIAL_2] = "icons/lamp",
        [SocialButtonTypeEnum.SOCIAL_3] = "icons/map",
        [SocialButtonTypeEnum.FORUM] = "icons/talk",
        [SocialButtonTypeEnum.SOCIAL_4] = "icons/star",
        [SocialButtonTypeEnum.SOCIAL_5] = "icons/show",
    };

    private SocialButtonTypeEnum _type;

    /// <summary>
    /// The empty click is replaced in OnCreate, which needs the kind and therefore gets it through
    /// this callback.
    /// </summary>
    internal static void Build(UiBuilder row, SocialButtonTypeEnum type) =>
        row.Brass("", Place.At(0, 0, 56, 64), static () => { }, Icons[type]).Object.Add<SocialButtonBehaviour>(b => b._type = type);

    protected override void OnCreate()
    {
        // FORUM asks for "forum". The invariant form keeps the key the same in every system
        // language.
        string link = Context.MainContext.ThornBackend.GetUrl(_type.ToString().ToLowerInvariant());
        if (link.Length == 0)
            Object.Active = false;
        else
            Object.Get<Button>()!.SetClick(() => Host.Get<Application>().Open(link));
    }
}
