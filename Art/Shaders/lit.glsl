// Everything solid. The light is reckoned at each corner; a pixel only mixes, with the sun's shadow between, and adds the pools
// of light that lie on what stands there.
#include mist

#vertex
uniform vec4 Tint, Glow, Rim, Npc, _ShadowPushUp;
uniform sampler2D _GMLLightRamp;
out vec3 shaded, lit, at, shadowAt;
out float catches, open;
#ifdef GRATE
out vec2 pane;
#endif
#ifdef FOG_OF_WAR
out vec3 sky;
#endif
#ifdef GROUND
out float up;
#endif
#ifdef OVER
uniform vec4 Colour;
uniform sampler2D _GWPaletteTex, _GWPaletteChannelTex;
// cells of ten texels, two in a row; the first channel says how much it covers
vec3 over(vec3 c) {
  vec2 cell = (vec2(mod(Colour.x - 1., 2.), floor((Colour.x - 1.)/2.))*10. + 3.)/16.;
  return mix(c, textureLod(_GWPaletteTex, cell, 0.).rgb, textureLod(_GWPaletteChannelTex, cell, 0.).r);
}
#endif

// from turned away from the sun over grazed to facing it, in soft steps
vec3 steps(float facing) { return textureLod(_GMLLightRamp, vec2(max(0., facing)*.9375 + .03125, 1.), 0.).rgb; }

vec3 lamp(vec4 at, vec4 colour, vec3 p, vec3 n) {
  if (at.w <= 0.) return vec3(0.);
  vec3 way = at.xyz - p;
  float l = length(way), f = max(0., 1. - l/at.w);
  return colour.rgb * f*f * (.25 + .75*max(0., .8*dot(n, way/max(l, .001)) + .2));
}

// one wind for all: roots bend, branches wave, leaves shake
vec3 wind(vec3 p, float sway) {
  vec2 way = normalize(_GWW_Direction.xz + vec2(.0001, 0.)), aside = vec2(-way.y, way.x);
  float t = _GWind.x*_GWW_TimeScale.x, along = dot(p.xz, way)*25./_GWW_WorldScale.x,
      gust = .5 + .5*sin(along*.6 - t*_GWW_ShiftSpeed.x + _GWW_RBL_TimeOffset.x);
  vec2 turned = way + aside*_GWW_DirectionRandom.x*.35*sin(p.x*1.7 + p.z*2.3);
  vec3 root = vec3(turned.x, -.25, turned.y)*_GWW_Root_BendRadius.xyz*_GWW_WindPower.x*gust;
  vec3 branch = vec3(turned.x, 0., turned.y)*_GWW_Branch_WaveScale.x*.18*sin(t*1.7 + p.x*1.3 + p.z + p.y*_GWW_Branch_HeightTimeOffset.x
      + _GWW_RBL_TimeOffset.y);
  vec3 leaf = _GWW_Leaf_WaveScale.xyz*sin(t*_GWW_Leaf_TimeScale.x + vec3(p.z*1.7, p.x*2.1, p.x*1.3) + _GWW_RBL_TimeOffset.z);
  return sway*_GWW_Influence.x*(root + branch + leaf);
}

void vertex() {
  vec3 p = world(position), n = turned(normal);
  float glow = coordinate.x + Glow.x, ao = color.a;
  if (coordinate.y > 0.) p += wind(p, coordinate.y);
  vec3 c = color.rgb * mix(vec3(1.), Tint.rgb, Tint.a);
#ifdef OVER
  c = over(c);
#endif
  c *= c;

  vec3 sun = c * _GMLColor.rgb * steps(dot(n, _GSun.xyz)) * mix(.7, 1., ao);
#ifdef CLOUD_SHADOWS
  vec2 q = p.xz - _GSun.xz*p.y/_GSun.y + vec2(_GDrift.x*.12, 0.);
  sun *= 1. - _GCloudShadows.x*smoothstep(.1, .9, sin(q.x*.42 + 1.4*sin(q.y*.31)) * sin(q.y*.47 + q.x*.13 + 5.5));
#endif

#ifdef GRATE
  // where the sun came through: turned, so that no beam lies along a wall, and no two panes are equally wide
  pane = mat2(.9, .435, -.435, .9)*(p.xz - _GSun.xz*p.y/_GSun.y)/4.2 + .2;
  pane += .24*abs(2.*fract(pane*.38 + .25) - 1.);
#endif

  vec3 around = mix(_GMLColorA.rgb, _GMLAmbientColor.rgb, n.y*.5 + .5) * ao;
  around += lamp(_GLamp0, _GLampColor0, p, n) + lamp(_GLamp1, _GLampColor1, p, n) + lamp(_GLamp2, _GLampColor2, p, n)
      + lamp(_GLamp3, _GLampColor3, p, n);
  vec3 dim = c * around + c * glow * 1.6, drawn = p;
  if (Rim.x > 0.) {                                     // the hero: light along the left outline, and no lintel before them
    vec3 eye = normalize(_GCamera.xyz - p);
    vec3 rim = vec3(1., .8, .5) * Rim.x * smoothstep(.62, .95, 1. - dot(n, eye)) * smoothstep(.1, .7, .5*n.z - n.x);
    dim += rim*rim;
    drawn += eye*_GDoorway.x;
  }
  shaded = dim * mix(_GShadowColor, _GShadowColor_Npc, Npc.x).rgb;
  lit = (dim + sun)*_GShadowSunColor.rgb - shaded;

#ifdef GROUND
  up = n.y*smoothstep(.13, .25, dot(c, vec3(.3, .55, .15)));     // dark slabs are the tops of walls
#endif
  place(drawn);
  at = p;
  catches = (.3 + .7*max(0., n.y)) * min(1., 1.4*dot(c, vec3(.3, .55, .15)));
  if (Rim.x > 0.) catches *= .2;                        // a red hat stays red in its own light

  vec3 air, behind = ramp(_GFXB_RampTexture, inWindow(gl_Position));
  float left = fogs(p, behind, air);
  shaded = shaded*left + air;
  lit *= left;
#ifdef FOG_OF_WAR
  sky = behind;
#endif
  vec4 s = vec4(p + n*.05 + vec3(0., _ShadowPushUp.x, 0.), 1.);
  shadowAt = vec3(dot(_GSunMatrix0, s), dot(_GSunMatrix1, s), dot(_GSunMatrix2, s))*.5 + .5;
  shadowAt.z -= _GSMBiasR.x;
  vec2 rim = abs(shadowAt.xy - .5);
  open = max(smoothstep(.47, .5, max(rim.x, rim.y)), 1. - _GDynShadow.x);            // beyond the map the sun shines
}

#fragment
uniform sampler2DShadow _GShadowMap;
uniform sampler2D _GTLTex;
in vec3 shaded, lit, at, shadowAt;
in float catches, open;

#ifdef POOLS
// The little light around the hero, and the shade around it: so both pale and dark ground tell where they are.
vec3 carried(vec3 colour) {
  vec3 away = at - _GFLPos_0.xyz;
  float low = 1. - smoothstep(.12, .3, away.y);                  // what stands there keeps its colours
  float near = max(0., 1. - dot(away, away)/max(_GFLRange_0.x*_GFLRange_0.x, .001)), pool = smoothstep(.7, .92, near);
  return colour*(1. - .34*low*_GFLMultiply_0.x*(1. - pool)*smoothstep(0., .6, near)) + _GFLColor_0.rgb*_GFLMultiply_0.x*pool*catches;
}

#ifdef STATIC_LIGHTS
// the lights that stand still, seen from above in four layers of height, which lie one above the other
vec3 pools() {
  float high = clamp((at.y + _GUVWOffset.y)*_GUVW.y*4. - .5, 0., 3.), low = min(floor(high), 2.);
  vec2 place = inPlace(at);
  place.y = (place.y + low)*.25;
  return mix(texture(_GTLTex, place).rgb, texture(_GTLTex, place + vec2(0., .25)).rgb, high - low)*_GFLStaticMultiply.x*catches;
}
#else
vec3 pools() { return vec3(0.); }
#endif
#else
vec3 carried(vec3 colour) { return colour; }
vec3 pools() { return vec3(0.); }
#endif

#ifdef FOG_OF_WAR
uniform vec4 _IgnoreFOW;
in vec3 sky;
#endif

#ifdef GROUND
uniform sampler2D _GWTATex;
in float up;
vec3 worn() { return mix(vec3(1.), texture(_GWTATex, inPlace(at)).rgb*2., min(1., _GWTAFrameCount.x)*smoothstep(.4, .8, up)); }
#else
vec3 worn() { return vec3(1.); }
#endif

#ifdef THIN
// Where something lies behind it, by the line of sight: xyz and how much is seen of that. Solid is all the rest, glass this part.
uniform vec4 Behind, Glass;
float through() {
  vec3 way = normalize(at - _GCamera.xyz), to = Behind.xyz - _GCamera.xyz;
  return Behind.w*(1. - smoothstep(.32, .66, length(to - dot(to, way)*way)));
}
#endif

#ifdef GRATE
// Softer and fainter than the shadow of anything that stands here: it must not be taken for a wall.
in vec2 pane;
float grate() {
  vec2 away = abs(fract(pane) - .5);
  return 1. - .24*smoothstep(.36, .44, max(away.x, away.y));
}
#else
float grate() { return 1.; }
#endif

void fragment() {
#ifdef THIN
  float opening = through();
  if (opening > 0. != Glass.x > 0.) discard;
#endif
  float t = .9/704.;
  vec3 seen = clamp(shadowAt, 0., 1.);
  float s = .5*(texture(_GShadowMap, seen + vec3(t, .5*t, 0.)) + texture(_GShadowMap, seen - vec3(t, .5*t, 0.)));
  vec3 colour = sqrt((shaded + lit*max(s, open)*grate())*worn());
#ifdef FOG_OF_WAR
  vec3 still = pools();
  colour = carried(colour) + still*(1. - _GFXAB_IgnoreFOW.x);
  colour = mix(covered(colour, at, sky), colour, _IgnoreFOW.x) + still*_GFXAB_IgnoreFOW.x;
#else
  colour = carried(colour) + pools();
#endif
#ifdef THIN
  pixel = vec4(colour, 1. - opening);
#else
  pixel = vec4(colour, 1.);
#endif
}
