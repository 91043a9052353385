// Everything solid. The light is reckoned at each corner; a pixel only mixes, with the sun's shadow between, and adds the pools
// of light that lie on what stands there.
#vertex
uniform vec4 Tint;
uniform vec4 Glow;
uniform vec4 Rim;
out vec3 dim, lit, air, at, shadowAt;
out float fog, catches;

// away from the sun, grazed by it, facing it: three soft steps
float ramp(float d) { return .5*smoothstep(0., .1, d) + .5*smoothstep(.34, .50, d); }

vec3 lamp(vec4 at, vec4 colour, vec3 p, vec3 n) {
  if (at.w <= 0.) return vec3(0.);
  vec3 way = at.xyz - p;
  float l = length(way), f = max(0., 1. - l/at.w);
  return colour.rgb * f*f * (.25 + .75*max(0., .8*dot(n, way/max(l, .001)) + .2));
}

void vertex() {
  vec3 p = world(position), n = turned(normal);
  float t = _GTime.x, glow = coordinate.x + Glow.x, ao = color.a;
  p.xz += coordinate.y * .25 * vec2(sin(t*1.7 + p.x*1.3 + p.z), cos(t*1.3 + p.z*1.7));
  vec3 c = color.rgb * mix(vec3(1.), Tint.rgb, Tint.a);
  c *= c;

  vec2 q = p.xz - _GSun.xz*p.y/_GSun.y + vec2(t*.12, 0.);
  float cloud = smoothstep(.1, .9, sin(q.x*.42 + 1.4*sin(q.y*.31)) * sin(q.y*.47 + q.x*.13 + 5.5));
  lit = c * _GSunColor.rgb * ramp(dot(n, _GSun.xyz)) * mix(.7, 1., ao) * (1. - _GCloudShadows.x*cloud);

  vec3 around = mix(_GGround.rgb, _GSky.rgb, n.y*.5 + .5) * ao;
  around += lamp(_GLamp0, _GLampColor0, p, n) + lamp(_GLamp1, _GLampColor1, p, n) + lamp(_GLamp2, _GLampColor2, p, n) + lamp(_GLamp3, _GLampColor3, p, n);
  dim = c * around + c * glow * 1.6;
  if (Rim.x > 0.) {                                     // light along the left outline
    float edge = 1. - dot(n, normalize(_GCamera.xyz - p));
    vec3 rim = vec3(1., .8, .5) * Rim.x * smoothstep(.62, .95, edge) * smoothstep(.1, .7, .5*n.z - n.x);
    dim += rim*rim;
  }

  place(p);
  at = p;
  catches = (.3 + .7*max(0., n.y)) * min(1., 1.4*dot(c, vec3(.3, .55, .15)));
  fog = .6*smoothstep(1.2, 6., -p.y);
  air = mix(_GAirFoot.rgb, _GAirTop.rgb, clamp(gl_Position.y/gl_Position.w*.5 + .5, 0., 1.));
  air *= air;
  vec4 s = vec4(p + n*.05, 1.);
  shadowAt = vec3(dot(_GSunMatrix0, s), dot(_GSunMatrix1, s), dot(_GSunMatrix2, s))*.5 + .5;
}

#fragment
uniform sampler2DShadow _GShadowMap;
uniform sampler2D _GTLTex;
in vec3 dim, lit, air, at, shadowAt;
in float fog, catches;

// the lights that stand still, seen from above in layers of height: two rows of two
vec3 layer(vec2 place, float which) { return texture(_GTLTex, (place + vec2(mod(which, 2.), floor(which*.5)))*.5).rgb; }
vec3 pools() {
  vec3 v = (at + _GUVWOffset.xyz)*_GUVW.xyz;
  float high = clamp(v.y*4. - .5, 0., 3.), low = min(floor(high), 2.);
  vec2 place = clamp(v.xz, .01, .99);
  return mix(layer(place, low), layer(place, low + 1.), high - low);
}

void fragment() {
  float t = 1.3/704.;
  vec3 seen = clamp(shadowAt, 0., 1.);
  float s = (texture(_GShadowMap, seen + vec3(t, .5*t, 0.)) + texture(_GShadowMap, seen + vec3(-t, .5*t, 0.)) + texture(_GShadowMap, seen + vec3(0., -t, 0.))) / 3.;
  vec2 rim = abs(shadowAt.xy - .5);
  s = max(s, smoothstep(.47, .5, max(rim.x, rim.y)));      // beyond the map the sun shines
  vec3 around = at - _GFLPos_0.xyz;                        // and a little light around the hero
  float near = max(0., 1. - dot(around, around)/max(_GFLRange_0.x*_GFLRange_0.x, .001));
  pixel = vec4(sqrt(mix(dim + lit*s, air, fog)) + (pools()*_GFLStaticMultiply.x + _GFLColor_0.rgb*_GFLMultiply_0.x*near*near)*catches, 1.);
}
